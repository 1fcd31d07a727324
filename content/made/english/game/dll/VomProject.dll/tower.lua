-- Vom says what goes on top of what. The tower sways more with each thing, and at the end a touch topples it.
local Tower = class("Words.Tower", Lesson.Game)

local places = { { -340, 110 }, { 340, 110 }, { -200, 0 }, { 200, 0 }, { -350, -60 } }
local storey, small = 88, 0.74

function Tower:OnWake()
    Lesson.Game.OnWake(self)
    self.things, self.tower, self.top = self:Things(self:The("Things")), {}, self:The("Top")
    self.ground = self.top.localPosition
    for i, thing in ipairs(List.Shuffle(List.Copy(self.things))) do thing.localPosition = Vec3(places[i][1], places[i][2], 0) end
end

function Tower:OnFrame()
    if self.falls then return end
    for i, thing in ipairs(self.tower) do
        local lean = math.sin(Now() * 1.7 - i * 0.3) * i * #self.tower
        thing.localPosition = Vec3(lean * 1.4, self.ground.y + (i - 1) * storey, 0)
        thing.localAngles = Vec3(0, 0, -lean * 0.5)
    end
end

function Tower:Tell()
    local left, below = List.Copy(self.things), "box"
    for i, thing in ipairs(self.things) do
        local question = (i == 1 and "Let's build a silly tower! |" or "") .. "Put the " .. thing.name .. " on the " .. below .. "!"
        self:AwaitDrop(question, left, { self.top }, function(piece) return piece == thing end)
        List.Remove(left, thing)
        thing:GetComponent("Story.Piece").enabled = false
        self:Also(Motion.Grow, thing, small, 0.2)
        List.Add(self.tower, thing)
        self.top.localPosition = self.ground + Vec3(0, i * storey, 0)
        self:Sound("wood", 0.8 + 0.1 * i)
        self:WinStar(thing)
        self:Say("The " .. thing.name .. " " .. Is(thing.name) .. " on the " .. below .. "!")
        below = thing.name
    end
    self.top:SetActive(false)  -- so that a touch above the tower isn't wrong
    self:AwaitTap("Oh! It wobbles! |Touch the tower!", self.tower)
    self:Topple()
end

-- Touching the tower, where the next thing belongs, isn't a mistake: the child has understood.
function Tower:Miss(thing, goal)
    if List.Contains(self.tower, thing) then return self:Also(Motion.Pulse, thing) end
    Lesson.Game.Miss(self, thing, goal)
end

function Tower:Topple()
    self.falls = true
    self:Sound("rumble")
    self:Figure(self.zorp, "cheer", 2)
    for i, thing in ipairs(self.tower) do
        self:Also(Motion.Turn, thing, i % 2 == 0 and 360 or -360, 0.9)
        self:Also(Motion.Go, thing, Vec3((i - 3) * 130, self.ground.y + 30, 0), 0.9, 130 + 40 * i)
    end
    wait(0.9)
    self:Sound("giggle")
    self:Say("Boom! What a silly tower!")
end
