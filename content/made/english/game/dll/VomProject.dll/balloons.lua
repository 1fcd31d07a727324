-- Things hang on balloons over the town. The child pops the one whose word it hears, and the thing falls into the basket.
local Balloons = class("Words.Balloons", Lesson.Game)

local colors = { "#FF7A59", "#FFCB3D", "#4CB96B", "#3D8BFF", "#B48CF2" }
local gap = 172

function Balloons:OnWake()
    Lesson.Game.OnWake(self)
    self.balloons = self:Things(self:The("Balloons"))
    local row = List.Shuffle(List.Copy(self.balloons))
    for i, balloon in ipairs(row) do balloon:Find("Skin"):GetComponent(Image).color = Color(colors[(i - 1) % #colors + 1]) end
    self:Spread(row, 0)
end

-- Side by side, some higher than others.
function Balloons:Spread(balloons, seconds)
    for i, balloon in ipairs(balloons) do
        local place = Vec3((i - (#balloons + 1) / 2) * gap, 22 - i % 2 * 44, 0)
        if seconds == 0 then balloon.localPosition = place else self:Also(Motion.Go, balloon, place, seconds) end
    end
end

function Balloons:OnFrame()
    for i, balloon in ipairs(self.balloons) do balloon.localAngles = Vec3(0, 0, 5 * math.sin(Now() * 1.4 + i)) end
end

function Balloons:Tell()
    local left = List.Copy(self.balloons)
    for _, wanted in ipairs(self.balloons) do
        local first = #left == #self.balloons and "Pop the balloons! |" or ""
        self:AwaitTap(first .. self.question:format(self:NameOf(wanted.name)), { wanted })
        self:Pop(wanted)
        List.Remove(left, wanted)
        if #left == 0 then self:WonAll() end  -- the last star comes when the thing has fallen
        self:Spread(List.Shuffle(left), 1)
        self:Praise(wanted.name)
    end
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Say("You found them all! Great!")
end

function Balloons:Pop(balloon)
    balloon:Find("Skin"):SetActive(false)
    self:Burst(balloon)
    local thing = balloon:Find("Thing")
    local basket = self:The("Basket")
    self:Start(function()
        local start = thing.position
        local goal = basket.position
        Motion.Over(0.7, function(part) thing.position = start + (goal - start) * (part * part) end)
        balloon:SetActive(false)
        self:Sound("wood")
        self:WinStar(basket)
        Motion.Pulse(basket)
    end)
end
