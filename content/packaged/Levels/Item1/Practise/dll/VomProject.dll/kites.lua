-- The wind has taken the kites. Three children want theirs back: those with the character of the day.
use "story"

local Kites = class("Kites", Story)

function Kites:OnWake() self:ChangePlaces(self:All("Kites")) end

function Kites:Tell()
    local ours, children = {}, self:All("Children")
    self.hints = {}
    for _, kite in ipairs(self:All("Kites")) do
        local character = kite:Find("Character"):GetComponent(Text).text
        if character == "人" then ours[#ours + 1] = kite else self.hints[kite.name] = "这是" .. character .. "。" end
        self:Start(function() self:Sway(kite) end)
    end
    local question = "风把风筝吹走了！|点一点有人字的风筝！"
    for i = 1, 3 do
        local kite = self:AwaitTap(question, ours)
        List.Remove(ours, kite)
        self.found[kite] = true
        self:Bring(kite, children[i])
        question = i == 1 and "人！|还有两个人字，在哪里？" or "人！|还有一个人字！"
    end
    self:WonAll()
    self:Say("人！人！人！风筝都回来啦！")
end

function Kites:Sway(kite)
    local home, start = kite.localPosition, math.random() * 6
    while not self.found[kite] do
        local time = Now() * 0.8 + start
        kite.localPosition = home + Vec3(math.sin(time) * 34, math.sin(time * 1.6) * 20, 0)
        kite.localAngles = Vec3(0, 0, math.sin(time + 1) * 8)
        wait()
    end
end

function Kites:Bring(kite, child)
    local start, hand = kite.position, child:Find("Hand").position
    self:Also(Motion.Grow, kite, 0.62, 0.7)
    self:Also(Motion.Turn, kite, 0, 0.7)
    Motion.Over(0.7, function(part) kite.position = start + (hand - start) * Motion.Ease(part) end)
    self:Also(Motion.Hop, child, 30)
    self:Also(Motion.Hop, kite, 30)
end
