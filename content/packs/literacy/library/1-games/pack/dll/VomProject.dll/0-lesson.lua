use "story"

-- The levels that are made from tables: each names a game, and what it is about, in a text of its own pack.

-- "lesson.tsv" has a line "name<tab>value" each. Lists have blanks between their items. Words that have a picture name it.
local function read(folder)
    local lesson = {}
    for name, value in FileUtil.LoadFile(folder .. "lesson.tsv"):gmatch("([^\t\n]+)\t([^\n]*)") do lesson[name] = value end
    return lesson
end
function Items(text)
    local items = {}
    for item in (text or ""):gmatch("%S+") do items[#items + 1] = item end
    return items
end

-- The scene of a module. It brings the game that the level asks for.
local Opening = class("Lesson.Opening", Component)
Opening.module = ""  -- Recognize, Study or Practise

local folders = { Recognize = "GetRecognizePath", Study = "GetStudyPath", Practise = "GetPractisePath" }

function Opening:OnWake()
    TheLesson = read(LevelSceneHelper[folders[self.module]]())
    ResourcesUtil.Load(TheLesson.game, Template):Spawn(self.object)
end

-- Things that carry a character are called by it.
function Label(thing, character)
    thing.name = character
    thing:GetComponentBelow(Text).text = character
end
function Named(things, name)
    local found = {}
    for _, thing in ipairs(things) do
        if thing.name == name then found[#found + 1] = thing end
    end
    return found
end

-- A game is a story with stars to be won. Whoever touches another character hears which one it is.
local Game = class("Lesson.Game", Story)
Game.stars = 3

function Game:OnWake()
    self.character, self.others, self.hints = TheLesson.character, Items(TheLesson.others), {}
    for _, other in ipairs(self.others) do self.hints[other] = "这是" .. other .. "。" end
    self:ShowStars(self.stars)
end

-- The character of the lesson among some others, in any order.
function Game:Mix(count)
    local others = List.Shuffle(List.Copy(self.others))
    local mixed = { self.character }
    while #mixed < count do mixed[#mixed + 1] = others[#mixed] end
    return List.Shuffle(mixed)
end

-- Help leads to the character, whatever else may be touched.
function Game:Point(thing) Story.Point(self, Named(self.request.things, self.character)[1] or thing) end
function Game:Glow(request)
    while self.request == request and not request.answer do
        for _, thing in ipairs(Named(request.things, self.character)) do self:Start(function() Motion.Pulse(thing, 0.12, 0.8) end) end
        wait(1.2)
    end
end

-- What was brought to the wrong place goes home.
function Game:Miss(thing)
    Story.Miss(self, thing)
    local piece = thing:GetComponent("Story.Piece")
    if piece then self:Start(function() Motion.Go(thing, piece.home, 0.4) end) end
end
