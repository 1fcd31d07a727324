-- Somebody sits behind the boxes and peeks out, now here, now there. The child catches whoever holds the right sign.
local Peek = class("Games.Peek", Lesson.Game)
Peek.opening, Peek.question = "谁在捉迷藏？", "%s出来了，就点一点！"
Peek.praise, Peek.hint = "抓到%s啦！", "嘻嘻，我是%s！"
Peek.animals = { "cat_face", "rabbit_face", "mouse_face", "dog_face", "panda", "monkey_face", "hamster", "tiger_face" }

local gap, hidden, up, stays = 214, -245, -30, 1.7  -- the box hides whoever is down

function Peek:OnWake()
    Lesson.Game.OnWake(self)
    self.boxes, self.guests = Copies(self:The("Boxes"), self:InStep(3, 3, 4)), {}
    for i, box in ipairs(self.boxes) do
        box.localPosition = Vec3((i - (#self.boxes + 1) / 2) * gap, 0, 0)
        self.guests[i] = box:FindBelow("Guest")
    end
end

function Peek:Tell()
    self:Meet()
    for round = 1, self.stars do
        local sign = self:SignOf(round)
        self:Also(self.PeekOut, self, sign, round)
        local guest = self:AwaitSign(self:QuestionOf(round), self.guests, sign)
        self:WinStar(guest)
        self:Praise(sign)
        self:Hide(guest)
    end
end

-- Guests peek out one after another. The right one stays longer.
function Peek:PeekOut(sign, round)
    local last
    local function isOver() return self.won >= round or self.request and self.request.answer end
    while not isOver() do
        local guest = List.Shuffle(List.Copy(self.guests))[1]
        if guest == last then guest = self.guests[List.IndexOf(self.guests, guest) % #self.guests + 1] end
        last = guest
        local isRight = self:IsNextRight()
        self:Show(guest, isRight and sign or self:Other(sign))
        guest:Find("Animal"):GetComponent(Image).sprite = Load("pictures/" .. self.animals[math.random(#self.animals)], Sprite)
        guest.localPosition = Vec3(0, hidden, 0)
        guest:SetActive(true)
        self:Sound("whoosh", 1.4)
        Motion.Go(guest, Vec3(0, up, 0), 0.35)
        local goes = Now() + stays * (isRight and self:InStep(2, 1.7, 1.4, 1.2) or 1)
        while Now() < goes and not isOver() do wait() end
        if not isOver() or guest.name ~= sign then self:Hide(guest) end
    end
end

function Peek:Hide(guest)
    Motion.Go(guest, Vec3(0, hidden, 0), 0.3)
    guest:SetActive(false)
end

-- A box only wobbles.
function Peek:Touch(thing)
    if not List.Contains(self.boxes, thing) then return Lesson.Game.Touch(self, thing) end
    self:Sound("wood")
    self:Also(Motion.Shake, thing, 6)
end
