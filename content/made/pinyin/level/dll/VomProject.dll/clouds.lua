-- Clouds with letters drift over the garden. The bird flies to the one that the child has heard, and it bursts into rain.
local Clouds = class("Pinyin.Clouds", Lesson.Game)
Clouds.stars = 5
Clouds.question = "点一点%s！"

local lanes, inLane, speed = { 170, 30, -110 }, 3, { 42, -34, 38 }
local beyond = 130  -- the edge, where clouds turn up again

function Clouds:OnWake()
    Lesson.Game.OnWake(self)
    self.bird, self.way = self:The("Bird"), self.object:Size().x + 2 * beyond
    self.clouds = Copies(self:The("Clouds"), #lanes * inLane)
    for i, cloud in ipairs(self.clouds) do
        local lane = (i - 1) % #lanes + 1
        cloud.localPosition = Vec3(((i - 1) // #lanes + 0.5 + lane * 0.2) / inLane * self.way - self.way / 2, lanes[lane], 0)
    end
    self:Deal(self:SignOf(1))
end

-- Three letters on three clouds each, in any lane: the one that is asked for isn't on more of them than others.
function Clouds:Deal(item)
    local letters = self:Mix(item, 3)
    for i, cloud in ipairs(List.Shuffle(List.Copy(self.clouds))) do self:Show(cloud, letters[i % #letters + 1]) end
end

function Clouds:OnFrame()
    for i, cloud in ipairs(self.clouds) do
        local place = cloud.localPosition + Vec3(speed[(i - 1) % #lanes + 1] * Delta(), 0, 0)
        if math.abs(place.x) > self.way / 2 then place = Vec3(-place.x, place.y, 0) end
        cloud.localPosition = place
    end
end

function Clouds:Tell()
    self.opening = self.friendName .. "在等我们！小鸟飞到哪朵云上？"
    Motion.Go(self.bird, Vec3(0, -250, 0), 1.6, 120)
    for round = 1, self.stars do
        local item = self:SignOf(round)
        if round > 1 then self:Deal(item) end
        local cloud = self:AwaitTap(self:QuestionOf(round), Named(self.clouds, item))
        self:Sound("whoosh")
        Motion.Over(0.5, function(part)
            self.bird.position = self.bird.position + (cloud.position + Vec3(0, 40, 0) - self.bird.position) * part
        end)
        self:WinStar(cloud)
        self:Sound("water")
        self:Start(function()
            Motion.Fade(cloud, 0.15, 0.3)
            Motion.Fade(cloud, 1, 0.8)
        end)
        self:Praise(item)
    end
    Motion.Go(self.bird, Vec3(self.way, 300, 0), 1.2)
end
