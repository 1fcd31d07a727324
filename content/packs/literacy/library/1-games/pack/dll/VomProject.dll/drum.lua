-- Bees bring signs to the stage, and Vom calls them. The child drums when the right one is there; at others the drum burps.
local Drum = class("Games.Drum", Lesson.Game)
Drum.stars = 5
Drum.opening, Drum.question, Drum.praise = "小蜜蜂来啦！", "听到%s，就敲鼓！", "%s！咚！"

local untilFirst, stays, high = 2.4, 1.5, 96

function Drum:OnWake()
    Lesson.Game.OnWake(self)
    self.drum, self.bees, self.outside = self:The("Drum"), Copies(self:The("Bees"), 2), self.object:Size().x / 2 + 120
end

function Drum:Tell()
    for round = 1, self.stars do
        local sign = self:SignOf(round)
        local request = { question = self:QuestionOf(round), things = { self.drum }, sign = sign }
        self:Also(self.Parade, self, request)
        self:Await(request)
        self:Sound("rumble", 1.8)
        self:WinStar(self.guest)
        self:Praise(sign)
        for _, bee in ipairs(self.bees) do self:Also(self.Leave, self, bee) end
        while self.guest:IsActive() do wait() end
    end
end

-- Sends the bees one after another; the right ones stay longer.
function Drum:Parade(request)
    wait(untilFirst)
    local turn = 0
    while not request.answer do
        turn = turn + 1
        local isRight, bee = self:IsNextRight(), self.bees[turn % 2 + 1]
        self:Show(bee, isRight and request.sign or self:Other(request.sign))
        bee.localPosition = Vec3(-self.outside, 40, 0)
        bee:SetActive(true)
        Motion.Go(bee, Vec3(0, high, 0), 0.6, 60)
        local enough = request.mistakes + 2  -- each mistake repeats the question, so endless drumming would keep this bee for ever
        while self.voice:IsPlaying() and request.mistakes < enough and not request.answer do wait() end  -- lets the question end
        if request.answer then return end
        Tale.Speak(self, self:NameOf(bee.name))  -- without delaying the next reminder of the question
        local goes = Now() + stays * (isRight and self:InStep(2, 1.7, 1.4, 1.2) or 1)
        while not request.answer and (Now() < goes or self:IsPressed() and self:IsRightTime()) do wait() end  -- slow fingers lift late
        if not request.answer then self:Also(self.Leave, self, bee) end
    end
end
function Drum:Leave(bee)
    Motion.Go(bee, Vec3(self.outside, 200, 0), 0.5)
    while self:IsListening() and self:IsPressed() and bee.name == self.request.sign do wait() end  -- it was there when the finger came
    bee:SetActive(false)
end

function Drum:OnFrame()
    for i, bee in ipairs(self.bees) do bee:Find("Bee").localAngles = Vec3(0, 0, 8 * math.sin(Now() * 14 + i)) end
end

-- The right bee counts for as long as it can be seen, even while it flies: small hands are early or late.
function Drum:RightBee() return Named(self.bees, self.request.sign)[1] end
function Drum:IsRightTime() return self:RightBee() ~= nil end
function Drum:Help() return { self:IsListening() and self:IsRightTime() and self.drum or nil } end

function Drum:Answer(thing)
    local isBee = List.Contains(self.bees, thing)
    if thing ~= self.drum and not isBee then return false end
    self:Also(Motion.Pulse, self.drum, -0.12, 0.2)
    local bee = isBee and thing or self:RightBee()
    if bee and bee.name == self.request.sign then
        self.guest, self.request.answer = bee, self.drum
        return true
    end
    self:Sound("puff", 0.7)
    return false
end
