-- Big food for the big one, small food for the small one.
use "story"

local Picnic = class("Picnic", Story)

Picnic.hints = { BigApple = "小老鼠吃不下！", BigBanana = "小老鼠吃不下！", SmallApple = "太小了，大象吃不饱！", SmallBanana = "太小了，大象吃不饱！" }

function Picnic:Tell()
    local food, eaters = self:All("Food"), self:All("Eaters")
    local question = "开饭啦！|大的给大象，小的给小老鼠！"
    local function belongs(thing, eater) return (eater.name == "Elephant") == (thing.name:sub(1, 3) == "Big") end
    while #food > 0 do
        local thing, eater = self:AwaitDrop(question, food, eaters, belongs)
        List.Remove(food, thing)
        thing.position = eater.position
        self:Also(Motion.Pulse, eater, 0.12)
        Motion.Grow(thing, 0.1, 0.4)
        thing:SetActive(false)
        question = (eater.name == "Elephant" and "大象吃大的！" or "小老鼠吃小的！") .. "|还有呢？"
    end
    self:WonAll()
    self:Say("吃饱啦！大象大，老鼠小，都是好朋友！")
end
