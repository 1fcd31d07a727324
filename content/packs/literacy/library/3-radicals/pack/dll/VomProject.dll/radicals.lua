use "story"

-- The game of all radicals. The pack of the radical that is played adds words with pictures, and a picture with the pieces
-- of their characters.
local Game = class("Radicals.Game", Story)

local rows, gap = 5, 262          -- of the picture: three words in two pieces each, then four whole characters
local columns, step = 3, 206
local both = 2 * 3                -- stars

local function read()
    local lesson = { words = {} }
    for line in FileUtil.LoadFile(RadicalSceneHelper.GetConfigPath() .. "lesson.txt"):gmatch("[^\n]+") do
        local fields = {}
        for field in line:gmatch("[^\t]+") do fields[#fields + 1] = field end
        if fields[1] == "word" then List.Add(lesson.words, { text = fields[2], picture = fields[3], row = #lesson.words + 1 })
        else lesson[fields[1]] = fields[2] end
    end
    return lesson
end

local function copies(parent, count)
    while parent:ChildCount() < count do Clone(parent:Child(0), parent) end
    return parent:Children()
end

function Game:OnWake()
    self.lesson, self.won = read(), 0
    self.radical = self:The("Radical")
    self.cards = copies(self:The("Words"), #self.lesson.words)
    self.bubbles = copies(self:The("Bubbles"), #self.lesson.words + 3)
    self.stars = copies(Spawn("story/Stars", self.object), both)
    for _, thing in ipairs(self.cards) do thing:SetActive(false) end
    for _, thing in ipairs(self.bubbles) do thing:SetActive(false) end
    self.radical:SetActive(false)
end

function Game:Tell()
    await(RadicalSceneHelper.CreateSprite(function(picture) self.pieces = picture end))
    self:Visit()
    self:Search()
    self:Say("太棒了！你认识" .. self.lesson.name .. "啦！")
end

-- A piece of the picture.
function Game:Show(thing, name, row, column)
    local image = thing:Find(name):GetComponent(RawImage)
    image.texture, image.part = self.pieces, Rect(column / 2, (rows - row) / rows, 1 / 2, 1 / rows)
end

function Game:WinStar()
    self.won = self.won + 1
    if self.won == both then RadicalSceneHelper.Record() end
    local star = self.stars[self.won]
    star:GetComponent(Image).color = Color("#FFFFFF")
    self:Also(Motion.Pulse, star, 0.4)
end

-- Each character waits for its first piece, and is glad when it comes.
function Game:Visit()
    local places = List.Shuffle({ -1, 0, 1 })
    for i, word in ipairs(self.lesson.words) do
        local card = self.cards[i]
        card.name, card.localPosition = word.text, Vec3(places[i] * gap, 0, 0)
        card:Find("Picture"):GetComponent(Image).sprite = Load("pictures/" .. word.picture, Sprite)
        self:Show(card, "Rest", word.row, 1)
        self:Show(card, "Sign", word.row, 0)
        card:Find("Sign"):SetActive(false)
        self:Also(Motion.Appear, card)
        wait(0.15)
    end
    self:Show(self.radical, "Sign", 1, 0)
    local sign = self.radical:Find("Sign")
    sign.anchoredPosition = sign.anchoredPosition + self:ToMiddle()
    self:Also(Motion.Appear, self.radical)

    local waiting = List.Shuffle(List.Copy(self.cards))
    while #waiting > 0 do
        local greeting = #waiting == #self.cards and "我是" .. self.lesson.name .. "，我的朋友在等我。" or "还有朋友在等我！"
        local _, card = self:AwaitDrop(greeting .. "|送我去" .. waiting[1].name .. "那里！", { self.radical }, waiting,
            function(_, friend) return friend == waiting[1] end)
        List.Remove(waiting, card)
        card:Find("Sign"):SetActive(true)
        self:WinStar()
        self:Also(Motion.Pulse, card)
        self:Figure(self.zorp, "cheer")
        self:Also(Motion.Go, self.radical, self.radical:GetComponent("Story.Piece").home, 0.5, 60)
        self:Say(card.name .. "！")
    end
    wait(0.4)
end

-- A radical stands at the edge of its character's square; on its own it belongs in the middle.
function Game:ToMiddle()
    local isOnTop = self.lesson.place == "top"
    return isOnTop and Vec2(0, -42) or Vec2(42, 0)
end

-- All float about, some with the radical and some without.
function Game:Search()
    for _, thing in ipairs(self.cards) do self:Also(Motion.Fade, thing, 0) end
    self:Also(Motion.Fade, self.radical, 0)
    wait(0.4)
    for _, thing in ipairs(self.cards) do thing:SetActive(false) end
    self.radical:SetActive(false)

    local friends, order = {}, List.Shuffle({ 1, 2, 3, 4, 5, 6 })
    for place, i in ipairs(order) do
        local bubble, word = self.bubbles[i], self.lesson.words[i]
        if word then
            bubble.name = word.text
            self:Show(bubble, "Sign", word.row, 0)
            self:Show(bubble, "Rest", word.row, 1)
            friends[i] = bubble
        else
            local other = i - #self.lesson.words - 1
            bubble.name = "other"
            self:Show(bubble, "Rest", #self.lesson.words + 1 + other // 2, other % 2)
            bubble:Find("Sign"):SetActive(false)
        end
        bubble.localPosition = Vec3(((place - 1) % columns - 1) * step * 1.15, 110 - (place - 1) // columns * step, 0)
        self:Also(Motion.Appear, bubble)
        wait(0.1)
    end
    for turn = 1, #self.lesson.words do
        local question = turn == 1 and self.lesson.name .. "躲起来啦！|哪个字里有" .. self.lesson.name .. "？" or "还有哪个字里有" .. self.lesson.name .. "？"
        local found = self:AwaitTap(question, friends)
        List.Remove(friends, found)
        self.found[found] = true
        found:Find("Sign"):GetComponent(RawImage).color = Color("#FF7A59")
        self:WinStar()
        self:Say(found.name .. "！")
    end
end

function Game:OnFrame()
    self:The("Bubbles").localPosition = Vec3(math.sin(Now() * 0.9) * 10, math.sin(Now() * 1.3) * 8, 0)
end

function Game:End() RadicalSceneHelper.Complete() end
