use "tale"

-- Vom asks, laughs at what Zorp brings, and tells about one thing that fits. Three more are named. Each comes in the way
-- that suits it, and all stay in a row above.
local Fact = class("Fact", Tale)
Fact.lesson = TextAsset  -- lines "name<tab>value"

local kMiddle, kRowHeight = Vec3(0, -30, 0), 232

-- How things come to the middle.
local Manner = {}

function Manner.fly(_, thing)
    thing.localPosition = Vec3(-900, 260, 0)
    Motion.Go(thing, kMiddle, 1.1, -170)
    for _ = 1, 3 do Motion.Hop(thing, 34, 0.5) end
end
function Manner.swim(_, thing)
    thing.localPosition = Vec3(900, -60, 0)
    Motion.Go(thing, kMiddle, 1.1, 60)
    Motion.Shake(thing, 14, 1.4)
end
function Manner.drive(_, thing)
    thing.localPosition = Vec3(-900, -30, 0)
    Motion.Go(thing, kMiddle, 1)
    for _ = 1, 4 do Motion.Hop(thing, 10, 0.3) end
end
function Manner.hop(_, thing)
    thing.localPosition = Vec3(-780, -30, 0)
    for step = 1, 3 do Motion.Go(thing, Vec3(-780 + 260 * step, -30, 0), 0.35, 110) end
    Motion.Shake(thing, 8, 0.8)
end
function Manner.drop(_, thing)
    thing.localPosition = Vec3(0, 640, 0)
    Motion.Go(thing, kMiddle, 0.5)
    Motion.Hop(thing, 90, 0.45)
    Motion.Hop(thing, 34, 0.3)
end
function Manner.grow(self, thing)
    thing.localPosition = Vec3(0, -260, 0)
    thing.localScale = Vec3(0.2, 0.2, 1)
    self:Also(Motion.Grow, thing, 1, 1.2)
    Motion.Go(thing, kMiddle, 1.2)
    Motion.Shake(thing, 6, 0.8)
end
function Manner.pop(_, thing)
    thing.localPosition = kMiddle
    Motion.Appear(thing, 0.5)
    Motion.Pulse(thing, 0.12, 0.7)
end
function Manner.shake(self, thing)
    Manner.pop(self, thing)
    Motion.Shake(thing, 14, 1.2)
end
function Manner.glow(self, thing)
    local glow = self:The("Glow")
    glow:SetActive(true)
    self:Also(Motion.Appear, glow, 0.7)
    Manner.pop(self, thing)
    Motion.Pulse(glow, 0.25, 1.2)
    Motion.Fade(glow, 0, 0.4)
    glow:SetActive(false)
    Motion.Fade(glow, 1, 0)
end
function Manner.hatch(self, thing)
    local egg = self:The("Egg")
    thing:SetActive(false)
    egg:SetActive(true)
    Motion.Shake(egg, 16, 0.7)
    egg:SetActive(false)
    self:Sound("wood", 1.3)
    thing:SetActive(true)
    Manner.pop(self, thing)
end

function Fact:Show(name, picture)
    local thing = self:The(name)
    thing:GetComponent(Image).sprite = Load("pictures/" .. picture, Sprite)
    thing:SetActive(true)
    return thing
end

function Fact:Bring(lesson, i)
    local thing = self:Show("Thing" .. i, lesson["picture" .. i])
    self:Sound("star_" .. i)
    self:Also(Manner[lesson.manner], self, thing)
    return thing
end

-- Puts a thing into the row of those that were shown.
function Fact:Put(thing, i)
    self:Also(Motion.Grow, thing, 0.5, 0.4)
    self:Also(Motion.Go, thing, Vec3((i - 2.5) * 230, kRowHeight, 0), 0.4)
end

function Fact:OnWake()
    self.told = {}
    for name, value in self.lesson.text:gmatch("([^\t\n]+)\t([^\n]*)") do self.told[name] = value end
    local scenery = Spawn("places/" .. self.told.place, self.object)
    scenery:SetAsFirstSibling()
    scenery:GetComponent(Place):SetTint(self.told.tint)
end

-- Shows three pictures with the question, so that a child can guess.
function Fact:Ask(lesson)
    local row = {}
    for i, picture in ipairs { lesson.picture2, lesson.odd, lesson.picture1 } do
        local thing = Clone(self:The("Odd"), self.object)
        thing:GetComponent(Image).sprite = Load("pictures/" .. picture, Sprite)
        thing.localPosition = Vec3((i - 2) * 290, 30, 0)
        self:Also(Motion.Appear, thing, 0.4)
        row[i] = thing
    end
    self:Say(lesson.question)
    for _, thing in ipairs(row) do Destroy(thing) end
end

function Fact:Tell()
    local lesson = self.told
    self:Ask(lesson)

    local odd = self:Show("Odd", lesson.odd)
    self:Also(Motion.Appear, odd, 0.4)
    self:Also(Motion.Shake, odd, 14, 0.8)
    self:Figure(self.zorp, "shrug")
    self:Say(lesson.joke)
    self:Also(Motion.Go, odd, Vec3(900, -60, 0), 0.6, 120)

    local first = self:Bring(lesson, 1)
    wait(0.15)
    self:Say(lesson.fact)
    self:Put(first, 1)
    local seconds = self:Speak("还有" .. lesson.names .. "！")
    for i = 2, 4 do
        local thing = self:Bring(lesson, i)
        wait(seconds / 3 - 0.1)
        self:Put(thing, i)
    end
    self:Sound("cheer")
    self:Figure(self.vom, "cheer", 1)
    self:Figure(self.zorp, "cheer", 1)
    for i = 1, 4 do self:Also(Motion.Hop, self:The("Thing" .. i), 40, 0.6) end
    wait(1.3)  -- as long as they cheer
end
