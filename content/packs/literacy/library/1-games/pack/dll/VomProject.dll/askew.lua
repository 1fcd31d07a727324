-- Zorp has hung the signs of the lane askew. Each tap gives one a quarter turn; the right one has to hang upright.
local Askew = class("Games.Askew", Lesson.Game)
Askew.opening, Askew.question, Askew.hint = "佐普把牌子挂歪了！", "点一点，把%s转正！", "我是%s。"

local gap, most = 236, 4
local turnable = "一二三十口日目田中回申串米井王工"  -- look much the same upside down: one turn puts them right

function Askew:OnWake()
    Lesson.Game.OnWake(self)
    self.plates, self.turns = Copies(self:The("Plates"), most), {}
end

function Askew:Tell()
    for round = 1, self.stars do
        local sign, plates = self:SignOf(round), self:Hang(math.min(round + self:InStep(0, 1), most))
        local right = self:Deal(plates, sign)
        if turnable:find(sign, 1, true) then self:Tilt(right[1], 3) end
        self:Await({ question = self:QuestionOf(round), things = right })
        self:WinStar(right[1])
        if round == 1 then self:Introduce() else self:Say(self:NameOf(sign) .. "挂好了！") end
        wait(0.3)
    end
end

-- Hangs up this many plates side by side, none of them upright, and puts the others away.
function Askew:Hang(count)
    for i, plate in ipairs(self.plates) do
        plate:SetActive(i <= count)
        plate.localPosition = Vec3((i - (count + 1) / 2) * math.min(gap, 860 / count), i % 2 * -26, 0)
        self:Tilt(plate, math.random(3))
    end
    return { table.unpack(self.plates, 1, count) }
end
function Askew:Tilt(plate, turns)
    self.turns[plate] = turns
    plate:Find("Board").localAngles = Vec3(0, 0, -90 * turns)
end

function Askew:Answer(plate)
    if not self.turns[plate] then return false end
    self.turns[plate] = self.turns[plate] + 1
    self:Sound("wood", 0.8 + 0.1 * (self.turns[plate] % 4))
    local board, turned = plate:Find("Board"), -90 * self.turns[plate]
    self:Also(Motion.Over, 0.25, function(part) board.localAngles = Vec3(0, 0, turned + 90 * (1 - part)) end)
    if plate ~= self.request.things[1] then return false end
    self.quietSince = Now()
    if self.turns[plate] % 4 == 0 then self.request.answer = plate end
    return true
end

-- A wrong plate falls on Zorp's foot, and comes back.
function Askew:Miss(plate)
    Lesson.Game.Miss(self, plate)
    if not self.turns[plate] then return end
    self:Also(function()
        Motion.GoBy(plate, Vec3(0, -90, 0), 0.2)
        self:Also(Motion.Hop, self.zorp, 50)
        Motion.GoBy(plate, Vec3(0, 90, 0), 0.4)
    end)
end
