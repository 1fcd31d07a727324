-- It snows, and everybody's hands are cold.
use "story"

local Mittens = class("Mittens", Story)

Mittens.hints = { BoyMittens = "看看颜色！", GirlMittens = "看看颜色！", MumMittens = "看看颜色！" }

function Mittens:Tell()
    self:Start(function() self:LetItSnow() end)
    local people, mittens = self:All("People"), self:All("Mittens")
    local question = "下雪了，手好冷！|给他们的手戴上手套！颜色要一样。"
    local function belongs(pair, person) return pair.name == person.name .. "Mittens" end
    while #mittens > 0 do
        local pair, person = self:AwaitDrop(question, mittens, people, belongs)
        List.Remove(mittens, pair)
        List.Remove(people, person)
        self.found[person] = true
        pair:SetActive(false)
        for _, hand in ipairs { "Left", "Right" } do self:Also(Motion.Appear, person:Find(hand), 0.3) end
        self:Also(Motion.Hop, person, 40)
        question = #mittens == 2 and "手暖和了！|还有谁的手冷？" or "谢谢你！|还有一双手套！"
    end
    self:WonAll()
    wait(0.4)
    self:Say("六只手都暖和啦！来，拍拍手！")
    for clap = 1, 3 do
        for _, person in ipairs { "Boy", "Girl", "Mum" } do self:Also(Motion.Hop, self:The(person), 26, 0.3) end
        self:Sound("tap", 1 + clap * 0.15)
        wait(0.4)
    end
end

function Mittens:LetItSnow()
    local snow = self:The("Snow")
    while true do
        local flake = Clone(snow:Child(0), snow)
        flake:SetActive(true)
        local wide, high = snow:Size().x / 2, snow:Size().y / 2
        flake.localPosition = Vec3((math.random() * 2 - 1) * wide, high + 20, 0)
        self:Start(function()
            local way, seconds = -2 * high - 40, 4 + math.random() * 2
            local start = flake.localPosition
            Motion.Over(seconds, function(part) flake.localPosition = start + Vec3(math.sin(part * 9) * 24, way * part, 0) end)
            Destroy(flake)
        end)
        wait(0.18)
    end
end
