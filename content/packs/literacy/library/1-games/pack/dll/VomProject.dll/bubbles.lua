-- Soap bubbles carry characters into the sky. Those with the character of the lesson pop, the others only wobble.
local Bubbles = class("Games.Bubbles", Lesson.Game)
Bubbles.stars = 5

local lane, sides, climb, way = 168, 320, 48, 900  -- UI units

function Bubbles:OnWake()
    Lesson.Game.OnWake(self)
    local lanes = math.floor((self.object:Size().x - sides) / lane)
    self.bubbles = Copies(self:The("Bubbles"), lanes * 2)  -- two in each lane, half of the way apart
    for i, bubble in ipairs(self.bubbles) do
        local number = (i - 1) % lanes
        local x, y = (number - (lanes - 1) / 2) * lane, number * 0.37 % 0.5 + (i > lanes and 0.5 or 0)
        bubble.localPosition = Vec3(x, (y - 0.5) * way, 0)
        Label(bubble, i % 3 == 1 and self.character or self:AnyOther())
    end
end

function Bubbles:AnyOther() return self.others[math.random(#self.others)] end

-- The other one in its lane.
function Bubbles:MateOf(bubble)
    local i, half = List.IndexOf(self.bubbles, bubble), #self.bubbles // 2
    return self.bubbles[i > half and i - half or i + half]
end

-- From below, with another character. There is always something to find.
function Bubbles:ComeAgain(bubble)
    local right = #Named(self.bubbles, self.character) - (bubble.name == self.character and 1 or 0)
    Label(bubble, right < 3 and self.character or self:AnyOther())
    local below = math.min(-way / 2, self:MateOf(bubble).localPosition.y - way / 4)
    bubble.localPosition = Vec3(bubble.localPosition.x, below, 0)
    bubble:SetActive(true)
    if self.request then self.request.things = Named(self.bubbles, self.character) end
end

function Bubbles:OnFrame()
    for i, bubble in ipairs(self.bubbles) do
        bubble.localPosition = bubble.localPosition + Vec3(math.sin(Now() * 1.3 + i) * 9, climb, 0) * Delta()
        if bubble.localPosition.y > way / 2 then self:ComeAgain(bubble) end
    end
end

function Bubbles:Tell()
    for _ = 1, self.stars do
        local request = { question = "点一点有" .. self.character .. "的泡泡！", things = Named(self.bubbles, self.character) }
        request.fits = function(bubble) return bubble.name == self.character end
        local bubble = self:Await(request)
        self:WinStar(bubble)
        bubble:SetActive(false)
        self:Say(self.character .. "！")
        self:ComeAgain(bubble)
    end
end
