-- Hide and seek. Whatever is tapped trembles, and somebody small comes out from behind it.
use "story"

local Chicks = class("Chicks", Story)

local chicks = { Mushroom = "Chick1", House = "Chick2", Tree = "Chick3" }

function Chicks:Tell()
    local places = { self:The("Mushroom"), self:The("House"), self:The("Tree") }
    self:Start(function() self:Peep(places) end)
    local question = "鸡妈妈在找小鸡。叽叽叽！小鸡躲起来了。|点一点，小鸡在哪里？"
    while #places > 0 do
        local place = self:AwaitTap(question, places)
        List.Remove(places, place)
        local chick = self:The(chicks[place.name])
        self.found[place], self.found[chick] = true, true
        self:ComeOut(place, chick)
        question = #places == 2 and "一只小鸡！|还有两只，在哪里？" or "两只小鸡！|还有一只！"
    end
    self:Say("三只小鸡都找到啦！")
    self:Become()
end

-- Those that hide move a little, so that a child sees where to look.
function Chicks:Peep(places)
    while #places > 0 do
        wait(2.2)
        if #places > 0 then Motion.Shake(places[math.random(#places)], 4, 0.6) end
    end
end

function Chicks:ComeOut(place, chick)
    self:Also(Motion.Shake, place, 10)
    local number = tonumber(chick.name:sub(6))
    chick:SetAsLastSibling()
    Motion.GoBy(chick, Vec3(0, 150, 0), 0.3)
    self:Sound("coin", 1.8)
    Motion.Go(chick, Vec3((number - 2) * 130, -90, 0), 0.8, 40)
end

function Chicks:Become()
    local character = self:The("Character")
    for _, name in ipairs { "Mushroom", "House", "Tree" } do self:Also(Motion.Fade, self:The(name), 0, 0.6) end
    self:Speak("它们好小呀！")
    local spots = { Vec3(-125, 20, 0), Vec3(0, 100, 0), Vec3(125, 20, 0) }  -- as the strokes stand
    for i = 1, 3 do self:Also(Motion.Go, self:The("Chick" .. i), spots[i], 0.8, 60) end
    wait(1.6)
    for i = 1, 3 do self:Also(Motion.Fade, self:The("Chick" .. i), 0, 0.8) end
    Motion.Appear(character, 0.8)
    for name, chick in pairs(chicks) do
        self:The(name):SetActive(false)
        self:The(chick):SetActive(false)
    end
    self:AwaitTap("这就是小！|点一点小！", { character })
    self:WonAll()
    self:Also(Motion.Pulse, character, -0.4, 1)
    self:Say("小！小小的小鸡，小小的我！")
end
