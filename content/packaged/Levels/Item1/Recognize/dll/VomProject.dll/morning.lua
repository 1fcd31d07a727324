-- Two children sleep in the grass. Awake, they lean on each other, and that is how one writes a person.
use "story"

local Morning = class("Morning", Story)

function Morning:Tell()
    self.boy, self.girl = self:The("Boy"), self:The("Girl")
    self:Start(function() self:RiseSun() end)
    local first = self:AwaitTap("早上好！有两个小朋友还在睡觉。|点一点，叫醒他们！", { self.boy, self.girl })
    self.found[first] = true
    self:Wake(first)
    local second = first == self.boy and self.girl or self.boy
    self:AwaitTap("还有一个在睡觉，也叫醒吧！", { second })
    self:Wake(second)
    self:Lean()
    self:BecomeCharacter()
end

function Morning:RiseSun() Motion.GoBy(self:The("Sun"), Vec3(0, 190, 0), 5) end

function Morning:Wake(child)
    child:Find("Asleep"):SetActive(false)
    child:Find("Awake"):SetActive(true)
    Motion.Turn(child, 0, 0.5)
    Motion.GoBy(child, Vec3(0, 92, 0), 0.25)
    Motion.Hop(child, 60)
end

function Morning:Lean()
    self:Speak("他们是好朋友，你靠着我，我靠着你。")
    local function step(child, side)
        Motion.Go(child, Vec3(70 * side, -70, 0), 1.2, 40)
        Motion.Turn(child, 27 * side, 0.6)
    end
    self:Start(function() step(self.boy, -1) end)
    step(self.girl, 1)
    self:HearOut()
end

function Morning:BecomeCharacter()
    local character = self:The("Character")
    self:Also(Motion.Fade, self.boy, 0, 0.8)
    self:Also(Motion.Fade, self.girl, 0, 0.8)
    self:Speak("看，他们变成了一个字！")
    Motion.Appear(character, 0.8)
    self:HearOut()
    self.boy:SetActive(false)
    self.girl:SetActive(false)
    self:AwaitTap("人！点一点人！", { character })
    self:WonAll()
    self:Also(Motion.Pulse, character, 0.25, 0.8)
    self:Say("人！你是人，我们的爸爸妈妈也是人。")
end
