use "story"

-- The games of the English lessons. Each lesson names one, and brings its words and their pictures: the text "lesson" has the game in
-- its first line, and then a line "word<tab>picture" each.
local Opening = class("Words.Opening", Component)

function Opening:OnWake()
    local text = ResourcesUtil.Load("lesson", TextAsset).text
    TheWords = {}
    for word, picture in text:gmatch("([^\t\n]+)\t([^\n]+)") do TheWords[#TheWords + 1] = { word = word, picture = picture } end
    ResourcesUtil.Load(text:match("^[^\n]+"), Template):Spawn(self.object)
end

-- A story with a star for each word.
local Game = class("Words.Game", Story)

function Game:OnWake()
    self.stars, self.won, self.hints = Spawn("story/Stars", self.object), 0, {}
    for _, each in ipairs(TheWords) do self.hints[each.word] = each.word .. "! " end
    while self.stars:ChildCount() < #TheWords do Clone(self.stars:Child(0), self.stars) end
end

-- As many copies of the first child as there are words; each is called by its word and shows it.
function Game:Things(parent)
    while parent:ChildCount() < #TheWords do Clone(parent:Child(0), parent) end
    local things = parent:Children()
    for i, thing in ipairs(things) do
        thing.name = TheWords[i].word
        thing:FindBelow("Thing"):GetComponent(Image).sprite = Load("pictures/" .. TheWords[i].picture, Sprite)
    end
    return things
end

function Game:WinStar()
    self.won = self.won + 1
    local star = self.stars:Child(self.won - 1)
    star:GetComponent(Image).color = Color("#FFFFFF")
    self:Also(Motion.Pulse, star, 0.4)
end
