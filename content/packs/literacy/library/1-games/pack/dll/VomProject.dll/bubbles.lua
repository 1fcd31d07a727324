-- Bubbles with characters rise through the water. Those with the character of the lesson pop, the others only wobble.
local Bubbles = class("Games.Bubbles", Lesson.Game)
Bubbles.stars = 5

local lane, sides, climb, way = 168, 320, 48, 900  -- UI units

function Bubbles:OnWake()
    Lesson.Game.OnWake(self)
    self.others = Items(TheLesson.others)
    local field = self.object:Find("Bubbles")
    local lanes = math.floor((self.object:Size().x - sides) / lane)
    for _ = 2, lanes * 2 do Clone(field:Child(0), field) end
    self.bubbles = field:Children()
    for i, bubble in ipairs(self.bubbles) do
        local x = ((i - 1) % lanes - (lanes - 1) / 2) * lane
        local y = (i * 0.37 % 0.5 + (i > lanes and 0.5 or 0)) * way - way / 2
        bubble.anchoredPosition = Vec2(x, y)
        SetText(bubble, i % 3 == 1 and self.character or self:AnyOther())
    end
end

function Bubbles:AnyOther() return self.others[math.random(#self.others)] end
function Bubbles:IsRight(bubble) return TextOf(bubble) == self.character end

-- There is always something to find.
function Bubbles:ComeAgain(bubble)
    local right = 0
    for _, other in ipairs(self.bubbles) do
        if other ~= bubble and self:IsRight(other) then right = right + 1 end
    end
    SetText(bubble, right < 3 and self.character or self:AnyOther())
    bubble.anchoredPosition = Vec2(bubble.anchoredPosition.x, -way / 2)
    bubble.localScale = Vec3(1, 1, 1)
    bubble:SetActive(true)
end

function Bubbles:OnFrame()
    Lesson.Game.OnFrame(self)
    for i, bubble in ipairs(self.bubbles) do
        local place = bubble.anchoredPosition
        bubble.anchoredPosition = place + Vec2(math.sin(Now() * 1.3 + i) * 9, climb) * Delta()
        if place.y > way / 2 then self:ComeAgain(bubble) end
    end
end

function Bubbles:Play()
    for _ = 1, self.stars do
        local bubble = self:Choose("点一点有" .. self.character .. "的泡泡！", self.bubbles, function(b) return self:IsRight(b) end,
            function(wrong)
                self:Say("这是" .. TextOf(wrong) .. "。")
                ShakeHead(wrong)
            end)
        self:Sound("right")
        self:Burst(bubble.position)
        self:WinStar(bubble.position)
        bubble:SetActive(false)
        self:Start(function()
            wait(0.5)
            self:ComeAgain(bubble)
        end)
        self:SayAll(self.character .. "！")
    end
end
