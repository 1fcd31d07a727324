-- A shell on the beach holds a pearl with the character. Then the pearl hides: the shells change places, and the child follows.
local Shells = class("Games.Shells", Lesson.Game)

local gap, closed, open = 270, Vec2(0, -10), Vec2(0, 118)

function Shells:OnWake()
    Lesson.Game.OnWake(self)
    self.field = self.object:Find("Shells")
    self.shells = { self.field:Child(0) }
end

function Shells:Lift(shell, part)  -- 0 closed, 1 open
    local lid, contents = shell:Find("Lid"), shell:Find("Contents")
    contents:SetActive(true)
    local from = lid.anchoredPosition
    local goal = closed + (open - closed) * part
    Glide(0.3, function(done)
        lid.anchoredPosition = from + (goal - from) * done
        lid.localScale = Vec3(1, 1 - 0.3 * (lid.anchoredPosition.y - closed.y) / (open.y - closed.y), 1)
        contents.localScale = Vec3(1, 1, 1) * (0.6 + 0.4 * (lid.anchoredPosition.y - closed.y) / (open.y - closed.y))
    end)
    contents:SetActive(part > 0)
end

-- Puts a character under the lid, or Zorp where there is none.
function Shells:Fill(shell, character)
    local pearl = shell:Find("Contents/Pearl")
    pearl:SetActive(character ~= nil)
    shell:Find("Contents/Guest"):SetActive(character == nil)
    if character then SetText(pearl:Child(0), character) end
    shell.name = character or "Zorp"
end

function Shells:Play()
    self:Meet(self.shells[1])
    for _ = 1, 2 do Clone(self.shells[1], self.field) end
    self.shells = self.field:Children()
    for i, shell in ipairs(self.shells) do
        self:Fill(shell, i == 2 and self.character or nil)
        self:Start(function() FlyTo(shell, self:PlaceOf(i), 0.5) end)
    end
    self:Hide(2)
    self:Hide(3)
    self:Compare()
end

function Shells:PlaceOf(i)
    local place = self.field:ToWorld(Vec2((i - 2) * gap, 0))
    return Vec3(place.x, place.y, 0)
end

-- Three knocks, and the character comes out.
function Shells:Meet(shell)
    shell.localScale = Vec3(1, 1, 1) * 1.5
    self:Fill(shell, self.character)
    for knock = 1, 3 do
        self:Choose(knock == 1 and "这里有一个贝壳。敲一敲！" or "再敲一敲！", { shell }, function() return true end)
        self:Sound("tap")
        self:Start(function() Hop(shell, 24) end)
        self:Lift(shell, knock / 3)
    end
    self:Sound("right")
    self:Burst(shell.position)
    self:SayAll(self.character .. "！")
    local word = Items(TheLesson.words)[1]
    if word then self:SayAll(word .. "的" .. self.character .. "。") end
    ScaleTo(shell, 1, 0.3)
end

function Shells:Hide(changes)
    self:SayAll(self.character .. "要躲起来啦，看好哦！")
    for _, shell in ipairs(self.shells) do self:Start(function() self:Lift(shell, 0) end) end
    wait(0.5)
    for _ = 1, changes do
        local a = math.random(2)
        self:Exchange(a, a + 1)
    end
    local found = self:Choose(self.character .. "在哪里？", self.shells, function(shell) return shell.name == self.character end,
        function(wrong)  -- Zorp looks out, and hides again
            self:Say("嘻嘻，是我！")
            self:Lift(wrong, 1)
            wait(0.9)
            self:Lift(wrong, 0)
        end)
    self:Lift(found, 1)
    self:Right(found)
    self:WinStar(found.position)
    self:SayAll(self.character .. "！")
    for _, shell in ipairs(self.shells) do self:Start(function() self:Lift(shell, 1) end) end
end

function Shells:Exchange(a, b)
    local one, other = self.shells[a], self.shells[b]
    self.shells[a], self.shells[b] = other, one
    self:Sound("whoosh")
    local from, to = one.anchoredPosition, other.anchoredPosition
    Glide(0.8, function(part)
        local away = Vec2(0, 70 * math.sin(part * math.pi))
        one.anchoredPosition = from + (to - from) * part + away
        other.anchoredPosition = to + (from - to) * part - away
    end)
end

-- All pearls show, each with a character of its own.
function Shells:Compare()
    local others = Items(TheLesson.others)
    local characters = List.Shuffle { self.character, others[1], others[2] }
    for i, shell in ipairs(self.shells) do
        self:Lift(shell, 0)
        self:Fill(shell, characters[i])
    end
    for _, shell in ipairs(self.shells) do self:Start(function() self:Lift(shell, 1) end) end
    local found = self:Choose("哪一个是" .. self.character .. "？", self.shells,
        function(shell) return shell.name == self.character end,
        function(wrong)
            self:Say("这是" .. wrong.name .. "。")
            ShakeHead(wrong)
        end)
    self:Right(found)
    self:WinStar(found.position)
    self:SayAll(self.character .. "！")
end
