-- With each bite the mouth opens wider, until it is the character.
use "story"

local Hungry = class("Hungry", Story)

function Hungry:Tell()
    local fruits, mouth = self:All("Fruits"), self:The("Mouth")
    local question = "咕噜咕噜！大大怪饿了！|把水果送到他的嘴里！"
    for bite = 1, 3 do
        local fruit = self:AwaitDrop(question, fruits, { mouth })
        List.Remove(fruits, fruit)
        self:Eat(fruit, mouth, 0.45 + bite * 0.18)
        question = bite == 1 and "啊呜！真好吃！|还要吃！" or "嘴巴张得更大了！|再来一个！"
    end
    self:Become(mouth)
end

function Hungry:Eat(fruit, mouth, size)
    fruit.position = mouth.position
    self:Also(Motion.Grow, fruit, 0.1, 0.35)
    Motion.Grow(mouth, size + 0.12, 0.35)
    fruit:SetActive(false)
    Motion.Grow(mouth, size, 0.2)
end

function Hungry:Become(mouth)
    local character = self:The("Character")
    self:Speak("啊！嘴巴张得方方的！")
    Motion.Grow(mouth, 1.5, 0.8)
    wait(1)
    self:Also(Motion.Fade, self:The("Eater"), 0, 0.8)
    Motion.Appear(character, 0.8)
    self:The("Eater"):SetActive(false)
    self:HearOut()
    self:AwaitTap("这就是口！|点一点口！", { character })
    self:WonAll()
    self:Also(Motion.Pulse, character, 0.25, 0.8)
    self:Say("口！我们用口吃饭，用口说话。")
end
