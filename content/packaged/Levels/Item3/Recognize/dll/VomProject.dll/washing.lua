-- The soap removes the spots that it is drawn across, and comes by itself to a spot that is tapped.
use "story"

local Washing = class("Washing", Story)

function Washing:Tell()
    self.soap, self.spots = self:The("Soap"), {}
    for i = 1, 5 do self.spots[i] = self:The("Spot" .. i) end
    self.home = self.soap.localPosition
    self:Start(function() self:WatchSoap() end)
    local question = "哎呀，手好脏！|用肥皂洗一洗！"
    while #self.spots > 0 do
        local spot = self:AwaitTap(question, self.spots)
        List.Remove(self.spots, spot)
        self:Start(function() self:Clean(spot) end)
        question = #self.spots > 2 and "搓搓搓！|还有脏的地方！" or "快干净啦！"
    end
    self:Wave()
end

function Washing:WatchSoap()
    while #self.spots > 0 do
        wait()
        if Distance(self.soap.localPosition, self.home) > 60 then
            for _, spot in ipairs(List.Copy(self.spots)) do
                if Distance(self.soap.position, spot.position) < 80 * self.object.localScale.x then self:Touch(spot) end
            end
        end
    end
end

function Washing:Clean(spot)
    for i = 1, 4 do
        local bubble = Clone(self:The("Bubble"), self:The("Hand"))
        bubble:SetActive(true)
        bubble.localPosition = spot.localPosition + Vec3(i * 24 - 60, (i % 2) * 30, 0)
        self:Start(function()
            Motion.GoBy(bubble, Vec3(0, 120 + i * 20, 0), 1 + i * 0.1)
            Destroy(bubble)
        end)
    end
    Motion.Fade(spot, 0, 0.4)
    spot:SetActive(false)
end

function Washing:Wave()
    local hand, character = self:The("Hand"), self:The("Character")
    self:Also(Motion.Fade, self.soap, 0)
    self:Speak("真干净！小手，你好！")
    for _ = 1, 2 do Motion.Shake(hand, 16, 0.9) end
    self:Also(Motion.Grow, hand, 0.75, 0.6)
    Motion.Go(hand, Vec3(-200, -20, 0), 0.6)
    Motion.Appear(character, 0.6)
    self:HearOut()
    self:AwaitTap("这就是手！|点一点手！", { character })
    self:WonAll()
    self:Also(Motion.Pulse, character, 0.25, 0.8)
    self:Say("手！一只手，两只手，拍拍手！")
end
