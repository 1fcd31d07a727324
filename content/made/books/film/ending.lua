use "tale"

-- The heroes of a picture book come back and move, and children move with them.
local Ending = class("Ending", Tale)
Ending.lesson = TextAsset  -- place and light, the heroes, and then what is said in each step

local kLongestStep, kWide, kGround = 270, 940, -100

function Ending:OnStart()
    local lines = {}
    for line in self.lesson.text:gmatch("[^\n]+") do lines[#lines + 1] = line end
    local place, light = lines[1]:match("(%S+) (%S+)")
    local scenery = Spawn("places/" .. place, self.object)
    scenery:SetAsFirstSibling()
    scenery:GetComponent(Place):SetTint(light)
    self.heroes, self.steps = {}, table.pack(table.unpack(lines, 3))
    for picture in lines[2]:gmatch("%S+") do
        local hero = self:The("Hero" .. #self.heroes + 1)
        hero:GetComponent(Image).sprite = Load("pictures/" .. picture, Sprite)
        self.heroes[#self.heroes + 1] = hero
    end
    Tale.OnStart(self)
end

-- One after the other, like a wave.
function Ending:Each(movement, ...)
    for _, hero in ipairs(self.heroes) do
        self:Also(movement, hero, ...)
        wait(0.12)
    end
end

function Ending:Enter()
    local step = math.min(kLongestStep, kWide / #self.heroes)
    for i, hero in ipairs(self.heroes) do
        hero.localPosition = Vec3((i - (#self.heroes + 1) / 2) * step, kGround, 0)
        self:Sound("star_" .. i)
        self:Also(Motion.Appear, hero, 0.4)
        wait(0.25)
    end
end

local kMovements = {
    function(self) self:Each(Motion.Hop, 70, 0.5) end,
    function(self) self:Each(Motion.Shake, 22, 1) end,
    function(self)
        self:Sound("cheer")
        Spawn("level/PaperRain", self.object).localPosition = Vec3(0, 300, 0)
        self:Each(Motion.Hop, 150, 0.7)
    end,
}

function Ending:Tell()
    self:Enter()
    for i, text in ipairs(self.steps) do
        local seconds = self:Speak(text)
        self:Figure(self.zorp, "dance", 1)
        for _ = 1, 2 do
            kMovements[i](self)
            wait(0.5)
        end
        wait(math.max(seconds - 1.4, 0.3))
    end
    self:Figure(self.vom, "greet", 1)
    self:Figure(self.zorp, "greet", 1)
    self:Also(function() self:Each(Motion.Pulse, 0.15, 0.5) end)
    self:Say("再见！")
    wait(0.4)
end
