-- A frog wants to cross the pond. Only the leaf with the character carries it; the others go under for a moment.
local Pond = class("Games.Pond", Lesson.Game)
Pond.stars = 4

local start, step = -330, 165
local rows = { 140, 12, -116 }

function Pond:OnWake()
    Lesson.Game.OnWake(self)
    self.frog, self.leaves = self:The("Frog"), Copies(self:The("Leaves"), self.stars * #rows)
end

function Pond:Tell()
    for hop = 1, self.stars do
        local leaves = { table.unpack(self.leaves, (hop - 1) * #rows + 1, hop * #rows) }
        for i, leaf in ipairs(leaves) do leaf.localPosition = Vec3(start + hop * step, rows[i] + hop % 2 * 14, 0) end
        local question = hop == 1 and "小青蛙要过河。|跳到" or "跳到"
        local leaf = self:AwaitTap(question .. self.called .. "上面！", self:Deal(leaves, self.character))
        self:Sound("whoosh")
        Motion.Go(self.frog, leaf.localPosition + Vec3(0, 54, 0), 0.6, 130)
        self:WinStar(leaf)
        leaf.name = "Seat"
        for _, other in ipairs(leaves) do
            if other ~= leaf then self:Start(function() Motion.Fade(other, 0) other:SetActive(false) end) end
        end
        self:Say(self.called .. "！")
    end
    Motion.Hop(self.frog, 90)
end

-- The leaf that the frog sits on isn't an answer any more.
function Pond:Touch(thing)
    if thing.name == "Seat" then return self:Start(function() Motion.Hop(self.frog, 30) end) end
    Lesson.Game.Touch(self, thing)
end

function Pond:Miss(leaf)
    Lesson.Game.Miss(self, leaf)
    self:Start(function()
        Motion.Fade(leaf, 0.25, 0.3)
        Motion.Fade(leaf, 1, 0.5)
    end)
end
