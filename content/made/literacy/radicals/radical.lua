use "tale"

-- Three things fall from the sky, one of them onto Zorp. They become the radical, and it joins three characters.
local Radical = class("Radical", Tale)
Radical.lesson = TextAsset
Radical.pieces = Sprite  -- a row for each character: the radical, and what it joins

local gap = 260

local function read(text)
    local lesson = { words = {} }
    for line in text:gmatch("[^\n]+") do
        local fields = {}
        for field in line:gmatch("[^\t]+") do fields[#fields + 1] = field end
        if fields[1] == "word" then List.Add(lesson.words, { text = fields[2], picture = fields[3], line = fields[4] })
        else lesson[fields[1]] = fields[2] end
    end
    return lesson
end

function Radical:Tell()
    self.told = read(self.lesson.text)
    self.big = self:The("Big")
    self:Fall()
    self:Become()
    local cards = {}
    for i, word in ipairs(self.told.words) do cards[i] = self:Join(i, word) end
    for _, card in ipairs(cards) do self:Also(Motion.Hop, card, 50) end
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Sound("cheer")
    self:Say("它们都有" .. self.told.name .. "！")
    wait(0.4)
end

function Radical:Fall()
    local things = { self:The("Thing") }
    things[1]:GetComponent(Image).sprite = Load("pictures/" .. self.told.thing, Sprite)
    for i = 2, 3 do things[i] = Clone(things[1], self:The("Things")) end
    self:Speak(self.told.origin)
    for i, thing in ipairs(things) do
        local place = Vec3((i - 2) * 290, i == 2 and 60 or 10, 0)
        thing.localPosition = place + Vec3(0, 700, 0)
        self:Also(function()
            Motion.Go(thing, place, 0.5)
            self:Sound("tap", 0.8 + i * 0.2)
            Motion.Hop(thing, 60)
        end)
        wait(0.35)
    end
    wait(0.5)
    self:Figure(self.zorp, "greet")
    for _, thing in ipairs(things) do self:Also(Motion.Shake, thing, 14, 0.7) end
    wait(1.2)
    self.things = things
end

function Radical:Become()
    self:Sound("whoosh")
    for _, thing in ipairs(self.things) do
        self:Also(Motion.Go, thing, Vec3(0, 30, 0), 0.5)
        self:Also(Motion.Fade, thing, 0, 0.6)
    end
    wait(0.4)
    self:Sound("right")
    Motion.Appear(self.big, 0.5)
    self:Say("变成了" .. self.told.name .. "！")
    self:Also(Motion.Grow, self.big, 0.34, 0.6)
    Motion.Go(self.big, Vec3(0, 270, 0), 0.6)
end

-- The radical jumps onto the card and is a part of the character.
function Radical:Join(i, word)
    local card = Clone(self:The("Words"):Child(0), self:The("Words"))
    local pieces, rows = self.pieces.texture, 5
    local function show(name, column)
        local image = card:Find(name):GetComponent(RawImage)
        image.texture, image.part = pieces, Rect(column / 2, (rows - i) / rows, 1 / 2, 1 / rows)
    end
    show("Sign", 0)
    show("Rest", 1)
    local sign = card:Find("Sign")
    sign:SetActive(false)
    card:Find("Picture"):GetComponent(Image).sprite = Load("pictures/" .. word.picture, Sprite)
    card.localPosition = Vec3((i - 2) * gap, 0, 0)
    self:Also(Motion.Appear, card, 0.3)
    self:Say(word.line)
    local jumper = Clone(self.big, self.object)
    self:Sound("whoosh")
    self:Also(Motion.Grow, jumper, 0.2, 0.35)
    Motion.Go(jumper, Vec3((i - 2) * gap - 45, -72, 0), 0.35, 40)
    Destroy(jumper)
    sign:SetActive(true)
    self:Also(Motion.Pulse, card)
    self:Sound("right", 1 + i * 0.15)
    self:Say(word.text .. "！")
    return card
end
