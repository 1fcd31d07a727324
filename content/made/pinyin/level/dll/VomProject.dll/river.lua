-- The bird has wet wings: it hops over the river from stone to stone, each time onto the one that the child has heard.
local River = class("Pinyin.River", Lesson.Game)
River.stars = 4
River.question = "跳到%s上！"

local rows, widest = { 120, -10, -140 }, 370  -- from the middle to the last stones

function River:OnWake()
    Lesson.Game.OnWake(self)
    self.bird, self.stones = self:The("Bird"), Copies(self:The("Stones"), self.stars * #rows)
    self.bank = self.object:Size().x / 2 - 70
    local half = math.min(widest, self.bank - 150)
    self:The("Water"):SetLocalScale(Vec3((half + 84) / (widest + 84), 1, 1))
    for i, stone in ipairs(self.stones) do
        local hop = (i - 1) // #rows + 1
        stone.localPosition = Vec3(half * (2 * (hop - 1) / (self.stars - 1) - 1), rows[(i - 1) % #rows + 1] + hop % 2 * 20, 0)
        stone:SetActive(false)
    end
    self.bird.localPosition, self:The("Friend").localPosition = Vec3(-self.bank, 10, 0), Vec3(self.bank - 20, 70, 0)
    self:The("Friend"):GetComponent(Image).sprite = Load("pictures/" .. self.friendPicture, Sprite)
end

function River:Tell()
    self.opening = "那边就是" .. self.friendName .. "的家！小鸟要过河。"
    for round = 1, self.stars do
        local item, stones = self:SignOf(round), { table.unpack(self.stones, (round - 1) * #rows + 1, round * #rows) }
        local stone = self:AwaitTap(self:QuestionOf(round), self:Deal(stones, item))
        self:Sound("water")
        Motion.Go(self.bird, stone.localPosition + Vec3(0, 36, 0), 0.5, 120)
        self:WinStar(stone)
        for _, other in ipairs(stones) do
            if other ~= stone then self:Start(function() Motion.Fade(other, 0) other:SetActive(false) end) end
        end
        stone.name = "Seat"
        self:Praise(item)
    end
    Motion.Go(self.bird, Vec3(self.bank - 40, -40, 0), 0.6, 140)
    Motion.Hop(self:The("Friend"), 60)
end

-- The stones that the bird has used aren't answers any more, and the friend who waits isn't one either.
function River:Touch(thing)
    if thing.name == "Seat" then return self:Start(function() Motion.Hop(self.bird, 30) end) end
    if thing.name == "Friend" then return self:Also(Motion.Hop, thing, 30) end
    Lesson.Game.Touch(self, thing)
end
