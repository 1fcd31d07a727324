-- Each tap blows the balloon up, until it lifts Zorp, who only wanted to hold it.
use "story"

local Balloon = class("Balloon", Story)

function Balloon:Tell()
    local balloon, zorp = self:The("Balloon"), self.zorp
    local words = { "大一点！", "大！", "更大！", "好大呀！" }
    local question = "这个气球太小了。|点一点，给它吹气！"
    for breath = 1, 4 do
        self:AwaitTap(question, { balloon })
        self:Sound("whoosh", 1.3 - breath * 0.12)
        Motion.Grow(balloon, 0.45 + breath * 0.3, 0.5)
        self:Also(Motion.GoBy, balloon, Vec3(0, 22, 0), 0.3)
        question = words[breath] .. "|再吹！"
    end
    self:Say("好大的气球！小佐普也想要！")
    self:FlyAway(balloon, zorp)
    self:Land(balloon, zorp)
end

function Balloon:FlyAway(balloon, zorp)
    local ground = zorp.position
    self.ground = ground
    self:Also(Motion.Over, 0.8, function(part)
        zorp.position = ground + (balloon.position - Vec3(0, 225, 0) * self.object.localScale.x - ground) * Motion.Ease(part)
    end)
    wait(0.9)
    self:Figure(zorp, "cheer", 4)
    self:Speak("哎呀！小佐普飞起来啦！")
    local start, hung = balloon.localPosition, zorp.position - balloon.position
    Motion.Over(2.4, function(part)
        balloon.localPosition = start + Vec3(math.sin(part * 6) * 70, 560 * part * part, 0)
        zorp.position = balloon.position + hung
    end)
end

function Balloon:Land(balloon, zorp)
    local character = self:The("Character")
    balloon:SetActive(false)
    self:Sound("wrong", 0.8)
    local start = zorp.position
    self:Also(Motion.Over, 0.9, function(part) zorp.position = start + (self.ground - start) * part * part end)
    Motion.Appear(character, 0.8)
    self:HearOut()
    self:AwaitTap("气球真大！这就是大！|点一点大！", { character })
    self:WonAll()
    self:Also(Motion.Pulse, character, 0.3, 1)
    self:Say("大！大气球，大大的气球！")
end
