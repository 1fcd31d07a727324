-- Things hide behind doors. The child has seen who went where, and opens the door whose word it hears.
local Doors = class("Words.Doors", Lesson.Game)

local colors = { "#8FD3F4", "#FFCB3D", "#FF9A7D", "#8ED6A0", "#C9A8F5" }
local gap, ajar = 176, 0.12  -- between the doors; the width that still shows of an open one

function Doors:OnWake()
    Lesson.Game.OnWake(self)
    self.doors = self:Things(self:The("Doors"))
    for i, door in ipairs(List.Shuffle(List.Copy(self.doors))) do
        door.localPosition = Vec3((i - (#self.doors + 1) / 2) * gap, 0, 0)
        door:Find("Leaf"):GetComponent(Image).color = Color(colors[(i - 1) % #colors + 1])
        self:Move(door, ajar)
    end
end

function Doors:Move(door, width) door:Find("Leaf"):SetLocalScale(Vec3(width, 1, 1)) end

function Doors:Turn(door, width)
    local leaf = door:Find("Leaf")
    local start = leaf.localScale.x
    Motion.Over(0.35, function(part) leaf:SetLocalScale(Vec3(start + (width - start) * Motion.Ease(part), 1, 1)) end)
end

function Doors:Tell()
    self:Say("Look! Who lives here?")
    wait(1.5)
    self:Sound("wood")
    for _, door in ipairs(self.doors) do self:Also(function() self:Turn(door, 1) end) end
    wait(0.6)
    for _, door in ipairs(self.doors) do
        self:AwaitTap("Where " .. Is(door.name) .. " the " .. door.name .. "?", { door })
        self.found[door] = true
        self:Turn(door, ajar)
        self:WinStar(door)
        self:Praise(door.name)
    end
    for _, door in ipairs(self.doors) do self:Also(Motion.Hop, door:Find("Thing"), 60) end
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Say("You found them all! Great!")
end

-- A wrong door shows who is there, and closes again.
function Doors:Miss(door)
    Lesson.Game.Miss(self, door)
    self:Start(function()
        self:Turn(door, ajar)
        wait(1)
        if not self.found[door] then self:Turn(door, 1) end
    end)
end
