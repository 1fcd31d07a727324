-- The boy crosses the lake from stone to stone. The others sink a little under a finger.
use "story"

local Stones = class("Stones", Story)

function Stones:OnWake()
    for step = 1, 4 do self:ChangePlaces(self:StonesOf(step)) end
end

function Stones:StonesOf(step)
    local stones = {}
    for _, stone in ipairs(self:All("Stones")) do
        if stone.name:sub(6, 6) == tostring(step) then List.Add(stones, stone) end
    end
    return stones
end

function Stones:Tell()
    local boy, house = self:The("Boy"), self:The("House")
    self.hints = {}
    for step = 1, 4 do
        local right
        for _, stone in ipairs(self:All("Stones")) do
            local character = stone:Find("Character"):GetComponent(Text).text
            local isNext = List.Contains(self:StonesOf(step), stone)
            if isNext and character == "大" then right = stone end
            self.hints[stone.name] = isNext and "这是" .. character .. "。" or "太远了！"
        end
        self:AwaitTap(step == 1 and "小明要回家。|请点大字的石头，帮他过河！" or "下一个大字，在哪里？", { right })
        self.found[right] = true
        self:Jump(boy, right.localPosition + Vec3(0, 92, 0))
    end
    self:AwaitTap("到啦！|点一点小房子！", { house })
    self:WonAll()
    self:Jump(boy, house.localPosition + Vec3(-30, -20, 0))
    self:Say("小明到家啦！谢谢你！")
end

function Stones:Jump(boy, place)
    self:Sound("whoosh", 1.4)
    Motion.Go(boy, place, 0.5, 110)
    self:Sound("tap", 0.7)
    self:Also(Motion.Pulse, boy, -0.1, 0.25)
end
