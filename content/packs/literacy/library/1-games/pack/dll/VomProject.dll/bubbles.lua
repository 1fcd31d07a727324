-- Soap bubbles carry characters into the sky. Those with the character of the lesson pop, the others only wobble.
local Bubbles = class("Games.Bubbles", Lesson.Game)
Bubbles.stars = 5

local lane, sides, climb, faster, way = 168, 320, 44, 10, 900  -- UI units

function Bubbles:OnWake()
    Lesson.Game.OnWake(self)
    local lanes = math.floor((self.object:Size().x - sides) / lane)
    self.bubbles = Copies(self:The("Bubbles"), lanes * 2)  -- two in each lane, half of the way apart
    for i, bubble in ipairs(self.bubbles) do
        local number = (i - 1) % lanes
        local x, y = (number - (lanes - 1) / 2) * lane, number * 0.37 % 0.5 + (i > lanes and 0.5 or 0)
        bubble.localPosition = Vec3(x, (y - 0.5) * way, 0)
    end
    for i, bubble in ipairs(List.Shuffle(List.Copy(self.bubbles))) do
        self:Show(bubble, i % 3 == 1 and self.character or self:Other(self.character))
    end
end

-- The other bubble in the same lane.
function Bubbles:MateOf(bubble)
    local i, half = List.IndexOf(self.bubbles, bubble), #self.bubbles // 2
    return self.bubbles[i > half and i - half or i + half]
end

-- Lets a bubble rise from below again, with the character if fewer than `least` others have it.
function Bubbles:ComeAgain(bubble, least)
    bubble:SetActive(false)
    self:Show(bubble, #Named(self.bubbles, self.character) < least and self.character or self:Other(self.character))
    local below = math.min(-way / 2, self:MateOf(bubble).localPosition.y - way / 4)
    bubble.localPosition = Vec3(bubble.localPosition.x, below, 0)
    bubble:SetActive(true)
end

function Bubbles:OnFrame()
    local pace = climb + faster * self.step
    for i, bubble in ipairs(self.bubbles) do
        bubble.localPosition = bubble.localPosition + Vec3(math.sin(Now() * 1.3 + i) * 9, pace, 0) * Delta()
        if bubble.localPosition.y > way / 2 then self:ComeAgain(bubble, 3) end
    end
end

function Bubbles:Tell()
    for _ = 1, self.stars do
        local bubble = self:AwaitSign("点一点有" .. self.called .. "的泡泡！", self.bubbles, self.character)
        self:WinStar(bubble)
        bubble:SetActive(false)
        self:Say(self.called .. "！")
        self:ComeAgain(bubble, 1)  -- the next right one is elsewhere
    end
end
