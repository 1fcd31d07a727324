-- A shell on the beach holds a pearl with the character. Then the pearl hides: the shells change places, and the child follows.
local Shells = class("Games.Shells", Lesson.Game)

local gap, closed, open = 270, 0, 128  -- open: how high the lid is lifted

function Shells:OnWake()
    Lesson.Game.OnWake(self)
    self.hints.Zorp = "嘻嘻，是我！"
    self.shells = Copies(self:The("Shells"), 3)
    for i = 2, 3 do self.shells[i]:SetActive(false) end
end

function Shells:Lift(shell, part)  -- 0 closed, 1 open
    local lid, contents = shell:Find("Lid"), shell:Find("Contents")
    contents:SetActive(true)
    local start = lid.anchoredPosition.y
    Motion.Over(0.3, function(done)
        local height = start + (closed + (open - closed) * part - start) * Motion.Ease(done)
        lid.anchoredPosition = Vec2(0, height)
        lid:SetLocalScale(Vec3(1, 1 - 0.3 * height / open, 1))
        contents:SetLocalScale(Vec3(1, 1, 1) * (0.6 + 0.4 * height / open))
    end)
    contents:SetActive(part > 0)
end
function Shells:LiftAll(part)
    for _, shell in ipairs(self.shells) do self:Start(function() self:Lift(shell, part) end) end
    wait(0.4)
end

-- Puts a character under the lid, or Zorp where there is none.
function Shells:Fill(shell, character)
    shell:Find("Contents/Pearl"):SetActive(character ~= nil)
    shell:Find("Contents/Guest"):SetActive(character == nil)
    if character then self:Show(shell, character) else shell.name = "Zorp" end
end

function Shells:Tell()
    local first = self.shells[1]
    self:Meet(first)
    for i, shell in ipairs(List.Shuffle(self.shells)) do
        shell:SetActive(true)
        self:Fill(shell, shell == first and self.character or nil)
        self:Start(function() Motion.Go(shell, Vec3((i - 2) * gap, 0, 0), 0.5) end)
    end
    self:Hide(self.step)
    self:Hide(self.step + 1)
    self:Compare()
end

-- Three knocks, and the character comes out.
function Shells:Meet(shell)
    shell:SetLocalScale(Vec3(1.35, 1.35, 1))
    self:Fill(shell, self.character)
    for knock = 1, 3 do
        self:AwaitTap(knock == 1 and "沙滩上有一个贝壳。|敲一敲！" or "再敲一敲！", { shell })
        self:Lift(shell, knock / 3)
    end
    self:Introduce()
    Motion.Grow(shell, 1, 0.3)
end

function Shells:Hide(changes)
    self:Say(self.called .. "要躲起来啦，看好哦！")
    self:LiftAll(0)
    for _ = 1, changes do
        local left = math.random(2)
        self:Exchange(left, left + 1)
    end
    self.isHidden = true
    local found = self:AwaitTap(self.called .. "在哪里？", Named(self.shells, self.character))
    self.isHidden = false
    self:WinStar(found)
    self:Lift(found, 1)
    self:Say(self.called .. "！")
    self:LiftAll(1)
end

function Shells:Exchange(a, b)
    local one, other = self.shells[a], self.shells[b]
    self.shells[a], self.shells[b] = other, one
    self:Sound("whoosh")
    local place = one.localPosition
    self:Start(function() Motion.Go(one, other.localPosition, 0.8, 80) end)
    Motion.Go(other, place, 0.8, -80)
end

-- Where Zorp sits he looks out, laughs, and hides again.
function Shells:Miss(shell)
    Lesson.Game.Miss(self, shell)
    if not self.isHidden then return end
    self:Start(function()
        self:Lift(shell, 1)
        wait(1)
        self:Lift(shell, 0)
    end)
end

-- All pearls show, each with a character of its own.
function Shells:Compare()
    self:LiftAll(0)
    local characters = self:Mix(self.character, #self.shells)
    for i, shell in ipairs(self.shells) do self:Fill(shell, characters[i]) end
    self:LiftAll(1)
    self:WinStar(self:AwaitTap("哪一个是" .. self.called .. "？", Named(self.shells, self.character)))
    self:Say(self.called .. "！")
end
