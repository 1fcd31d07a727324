-- A crane swings the character over a word in which it is missing. The child lets go at the right moment; otherwise it lands
-- on Zorp's foot.
local Crane = class("Games.Crane", Lesson.WordGame)

local edge, speed, faster, slow, near, gap = 200, 96, 16, 0.5, 66, 168

function Crane:OnWake()
    Lesson.WordGame.OnWake(self)
    self.hook, self.load, self.wagons = self:The("Hook"), self:The("Load"), self:The("Wagons")
    self.hangs, self.way = self.load.localPosition, 1
    self:Load()
end

function Crane:Tell()
    for round, word in ipairs(self.words) do
        self.place = self:Bring(word)
        self:Say(word .. "！")
        local question = (round == 1 and "少了一个字！|" or "") .. self.called .. "到了空的地方，就放下来！"
        self:Await({ question = question, things = { self:The("Lever") } })
        self.isDown = true
        self:Carry(self.load, self.place.position, 0.4)
        self:Sound("rumble", 1.4)
        self:WinStar(self.load)
        self:Say(word .. "！")
        self:FetchNext()
    end
end

-- Picks the next load. In the first step all are right.
function Crane:Load()
    self:Show(self.load, (self.step == 1 or self:IsNextRight()) and self.character or self:Other(self.character))
end

-- Starts the next load at the end of the rail: over the same place, pressing again at once would be right.
function Crane:FetchNext()
    self.load:SetActive(false)
    self.place:Parent():Find("Card"):SetActive(true)  -- the word stays whole
    Motion.Go(self.hook, Vec3(-self.way * edge, self.hook.localPosition.y, 0), 0.4)
    self.load.localPosition = self.hangs
    self.isDown = false
    self:Load()
    self.load:SetActive(true)
end

-- Puts the characters of the word on wagons. Returns the place of the missing one.
function Crane:Bring(word)
    local place
    for i, wagon in ipairs(Copies(self.wagons, #CharactersOf(word))) do
        local character = CharactersOf(word)[i]
        wagon:SetActive(character ~= nil)
        if character then
            wagon.localPosition = Vec3((i - (#CharactersOf(word) + 1) / 2) * gap, 0, 0)
            self:Draw(wagon:Find("Card"), character)
            local isMissing = character == self.character and not place
            wagon:Find("Card"):SetActive(not isMissing)
            if isMissing then place = wagon:Find("Gap") end
            self:Also(Motion.Appear, wagon)
        end
    end
    return place
end

-- The crane brings another load each time it crosses. Pressed in time, it waits there: slow fingers lift late.
function Crane:OnFrame()
    if self.isDown and not self.isRising or not self.place or self:IsPressed() and self:IsRightTime() then return end
    local x = self.hook.localPosition.x
    if x * self.way > edge then
        self.way = -self.way
        self:Load()
    end
    local pace = (speed + faster * self.step) * (self:IsRightTime() and slow or 1)
    self.hook.localPosition = self.hook.localPosition + Vec3(self.way * pace * Delta(), 0, 0)
end
function Crane:IsRightTime()
    return not self.isDown and self.load.name == self.character and math.abs(self.load.position.x - self.place.position.x) < near * self:Unit()
end

function Crane:Help() return { self:IsListening() and self:IsRightTime() and self:The("Lever") or nil } end

function Crane:Answer(thing)
    if thing ~= self:The("Lever") and thing ~= self.load then return false end
    if self.isDown then return true end
    if self:IsRightTime() then
        self.request.answer = self.load
        return true
    end
    self:Miss(thing)
    self.isDown = true
    self:Also(function()
        self:Carry(self.load, self.zorp.position, 0.5, 40)
        self:Sound("wood")
        self:Also(Motion.Hop, self.zorp, 60)
        wait(0.4)
        self.isRising = true  -- the crane goes on meanwhile: quick fingers press again at once, and would hold it at one place
        Motion.Go(self.load, self.hangs, 0.4)
        self.isDown, self.isRising = false, false
    end)
    return true
end
