-- Fruit with signs hangs in a tree. The child shakes it until they fall, and picks up the right one. In the others lives a worm.
local Tree = class("Games.Tree", Lesson.Game)

Tree.opening, Tree.shake = "树上有果子！", "摇一摇大树！"
Tree.question, Tree.praise = "捡起%s！", "%s！"

local shaking, gap, ground = 1500, 140, -196
local branches = { { -150, 92 }, { 0, 30 }, { 150, 92 }, { 0, 170 } }

function Tree:OnWake()
    Lesson.Game.OnWake(self)
    self.tree, self.fruits = self:The("Crown"), Copies(self:The("Fruits"), self:InStep(3, 3, 4))
end

function Tree:Tell()
    self:Meet()
    for round = 1, self.stars do
        local sign = self:SignOf(round)
        self:Grow(sign)
        local way = 0
        self:AwaitWork((round == 1 and self.opening .. "|" or "") .. self.shake, self.tree, function(more)
            way = way + more
            self:Sway(way)
            return way / shaking
        end)
        self:Fall()
        local fruit = self:AwaitTap(self.question:format(self:NameOf(sign)), Named(self.fruits, sign))
        self:WinStar(fruit)
        self:Praise(sign)
        for _, each in ipairs(self.fruits) do each:SetActive(false) end
    end
end

function Tree:Grow(sign)
    for i, fruit in ipairs(self.fruits) do fruit.localPosition = Vec3(branches[i][1], branches[i][2], 0) end
    self:Deal(self.fruits, sign)
    wait(0.4)
end

function Tree:Sway(way)
    local lean = 4 * math.sin(way / 70)
    self.tree.localAngles = Vec3(0, 0, lean)
    for i, fruit in ipairs(self.fruits) do
        fruit.localPosition = Vec3(branches[i][1] - lean * branches[i][2] / 20, branches[i][2], 0)
        fruit.localAngles = Vec3(0, 0, -3 * lean)
    end
end

function Tree:Fall()
    self:Sway(0)
    for i, fruit in ipairs(self.fruits) do
        local start, goal = fruit.localPosition, Vec3((i - (#self.fruits + 1) / 2) * gap, ground, 0)
        self:Also(function()
            wait(i * 0.12)
            Motion.Over(0.5, function(part) fruit.localPosition = start + (goal - start) * (part * part) end)
            self:Sound("wood", 0.8 + 0.1 * i)
            Motion.Hop(fruit, 34, 0.3)
        end)
    end
    wait(1.2)
end

function Tree:Miss(fruit)
    if fruit == self.tree then return self:Also(Motion.Shake, fruit, 3) end  -- shaking on isn't a mistake
    Lesson.Game.Miss(self, fruit)
    local worm = fruit:Find("Worm")
    self:Sound("giggle")
    self:Also(function()
        Motion.Appear(worm, 0.3)
        wait(1.2)
        worm:SetActive(false)
    end)
end
