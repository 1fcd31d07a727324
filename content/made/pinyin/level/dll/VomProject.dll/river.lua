-- The bird has wet wings: it hops over the river from stone to stone, each time onto the one that the child has heard.
local River = class("Pinyin.River", Pinyin.Game)
River.rounds = 4

local start, step, rows = -400, 195, { 120, -10, -140 }

function River:OnWake()
    Pinyin.Game.OnWake(self)
    self.bird, self.stones = self:The("Bird"), Copies(self:The("Stones"), self.rounds * #rows)
    for i, stone in ipairs(self.stones) do
        local hop = (i - 1) // #rows + 1
        stone.localPosition = Vec3(start + hop * step, rows[(i - 1) % #rows + 1] + hop % 2 * 20, 0)
        stone:SetActive(false)
    end
    self:The("Friend"):GetComponent(Image).sprite = Load("pictures/" .. self.friendPicture, Sprite)
end

function River:Tell()
    self:Speak("那边就是" .. self.friendName .. "的家！")
    for round = 1, self.rounds do
        local item, stones = self:ItemOf(round), {}
        for i, choice in ipairs(self:Choices(item, #rows)) do
            local stone = self.stones[(round - 1) * #rows + i]
            self:Label(stone, choice)
            self:Start(function() Motion.Appear(stone) end)
            stones[i] = stone
        end
        local sound = self:SoundOf(item)
        local stone = self:AwaitTap((round == 1 and "小鸟要过河。|" or "") .. "跳到" .. sound .. "上！", self:Named(stones, item))
        self:Sound("water")
        Motion.Go(self.bird, stone.localPosition + Vec3(0, 36, 0), 0.5, 120)
        self:WinStar(stone)
        for _, other in ipairs(stones) do
            if other ~= stone then self:Start(function() Motion.Fade(other, 0) other:SetActive(false) end) end
        end
        stone.name = "Seat"
        self:Say(sound .. "！")
    end
    Motion.Go(self.bird, Vec3(start + (self.rounds + 1) * step, 60, 0), 0.6, 140)
    Motion.Hop(self:The("Friend"), 60)
end

-- Stones on which the bird has been are no answer any more.
function River:Touch(thing)
    if thing.name == "Seat" then return self:Start(function() Motion.Hop(self.bird, 30) end) end
    Pinyin.Game.Touch(self, thing)
end
