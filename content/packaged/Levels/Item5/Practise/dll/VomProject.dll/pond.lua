-- One fish after another is wanted; each has one of the characters of the first days.
use "story"

local Pond = class("Pond", Story)

function Pond:OnWake() self:ChangePlaces(self:All("Fish")) end

function Pond:Tell()
    local bucket, byCharacter = self:The("Bucket"), {}
    self.hints, self.caught = {}, {}
    for _, fish in ipairs(self:All("Fish")) do
        local character = fish:Find("Character"):GetComponent(Text).text
        byCharacter[character] = byCharacter[character] or {}
        List.Add(byCharacter[character], fish)
        self.hints[fish.name] = "这是" .. character .. "。"
        self:Start(function() self:Swim(fish) end)
    end
    for number, character in ipairs { "小", "人", "大", "手", "口", "小" } do
        local fish = self:AwaitTap((number == 1 and "我们去钓鱼！|" or "真棒！|") .. "钓一条" .. character .. "字鱼！", byCharacter[character])
        List.Remove(byCharacter[character], fish)
        self:Catch(fish, bucket)
    end
    self:WonAll()
    self:Say("人，口，手，大，小！你都认识啦！")
end

function Pond:Swim(fish)
    local home, time = fish.localPosition, math.random() * 6
    while not self.caught[fish.name] do
        time = time + Delta()
        fish.localPosition = home + Vec3(math.sin(time * 0.7) * 24, math.sin(time * 1.5) * 12, 0)
        wait()
    end
end

function Pond:Catch(fish, bucket)
    self.caught[fish.name] = true
    self:Also(Motion.Turn, fish, 60, 0.3)
    self:Also(Motion.Grow, fish, 0.5, 0.7)
    Motion.Go(fish, bucket.localPosition + Vec3(0, 50, 0), 0.7, 180)
    self:Sound("tap", 0.6)
    self:Also(Motion.Shake, bucket, 8)
    Motion.Fade(fish, 0, 0.15)
    fish:SetActive(false)
end
