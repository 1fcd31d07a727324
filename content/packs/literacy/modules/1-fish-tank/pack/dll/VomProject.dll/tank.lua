-- Fish swim about. Where a finger taps, food sinks into the water, and the fish come for it.
local Tank = class("FishBowl.Tank", Component)

local swimming, hurrying = 70, 330  -- UI units a second
local mouth = 80                    -- from the middle of a fish
local room = 170                    -- the space that a fish likes around itself
local margin, floor = 130, 220      -- kept free at the sides, and at the bottom for the sand

function Tank:ParamsLoaded(texts, objects) self.objects = objects end

function Tank:OnStart()
    self.water = self.objects.water
    self.fish, self.food = {}, {}
    for i, object in ipairs(self.objects.fish:Children()) do
        local scale = object.localScale
        self.fish[i] = { object = object, size = scale.y, tail = object:Find("Tail"), beat = i, goal = self:AnyPlace() }
    end
    self.water:GetComponent(PointerEvents).onDown:Add(function(event) self:Feed(event.position) end, self)
    self:Start(function() self:Breathe() end)
    self:Start(function() self:Invite() end)
end

-- Invites the child to feed the fish, until somebody has.
function Tank:Invite()
    wait(0.8)
    if not self.isFed then self:Say("小鱼饿啦！点一点水，喂喂它们吧！") end
    wait(7)
    if not self.isFed then self.objects.finger:SetActive(true) end
end

function Tank:AnyPlace()
    local size = self.water:Size()
    local wide, high = size.x / 2 - margin, size.y / 2
    return Vec2((math.random() * 2 - 1) * wide, floor - high + math.random() * (2 * high - floor - margin))
end

-- ---------- Food

function Tank:Feed(pixel)
    self.isFed = true
    self.objects.finger:SetActive(false)
    if #self.food >= 6 then return end
    local food = Clone(self.objects.food, self.objects.fish)
    local place = self.objects.fish:ToLocal(pixel)
    food.localPosition = Vec3(place.x, math.max(place.y, self:Ground()), 0)
    food:SetActive(true)
    self.food[#self.food + 1] = food
    self:Say("sounds/tap")
end

function Tank:Ground() return floor - self.water:Size().y / 2 end

function Tank:Sink(food)
    local place = food.localPosition
    if place.y > self:Ground() then food.localPosition = place - Vec3(0, 24 * Delta(), 0) end
end

function Tank:NearestFood(place)
    local nearest, least
    for _, food in ipairs(self.food) do
        local distance = Distance(place, food.localPosition)
        if not least or distance < least then nearest, least = food, distance end
    end
    return nearest, least
end

function Tank:Eat(fish, food)
    List.Remove(self.food, food)
    Destroy(food)
    fish.beat = 0
    self:Say("sounds/right")
    self:Start(function()
        for i = 1, 12 do
            fish.full = 1 + 0.15 * math.sin(i / 12 * math.pi)
            wait()
        end
        fish.full = nil
    end)
    self:Rise(fish.object.localPosition)
end

-- ---------- Fish

function Tank:OnFrame()
    for _, food in ipairs(self.food) do self:Sink(food) end
    for _, fish in ipairs(self.fish) do self:Swim(fish) end
end

function Tank:Swim(fish)
    local place = fish.object.localPosition
    local food, distance = self:NearestFood(place)
    if food and distance < mouth * fish.size + 14 then return self:Eat(fish, food) end
    local goal = food and food.localPosition or fish.goal
    local way = Vec3(goal.x, goal.y, 0) - place
    local length = math.max(Distance(way, Vec3(0, 0, 0)), 1)
    local speed = (food and hurrying or swimming) * (0.8 + 0.1 * fish.size)
    if length < 20 then fish.goal = self:AnyPlace() end

    fish.beat = fish.beat + Delta() * (food and 16 or 5)
    local bob = Vec3(0, math.sin(fish.beat) * 6 * Delta(), 0)
    fish.object.localPosition = place + way * (math.min(speed * Delta(), length) / length) + bob + self:MakeRoom(fish, place)
    self:Look(fish, way)
end

-- Friends swim side by side, not through each other.
function Tank:MakeRoom(fish, place)
    local aside = Vec3(0, 0, 0)
    for _, other in ipairs(self.fish) do
        local away = place - other.object.localPosition
        local distance = math.max(Distance(away, Vec3(0, 0, 0)), 1)
        if other ~= fish and distance < room then aside = aside + away * ((room / distance - 1) * 0.6 * Delta()) end
    end
    return aside
end

-- Fish turn round when their way leads clearly to the other side.
function Tank:Look(fish, way)
    if math.abs(way.x) > 12 then fish.side = way.x > 0 and 1 or -1 end
    local size = fish.size * (fish.full or 1)
    fish.object:SetLocalScale(Vec3((fish.side or 1) * size, size, 1))
    fish.tail.localAngles = Vec3(0, 0, math.sin(fish.beat * 2) * 14)
end

-- ---------- Bubbles and sounds

function Tank:Breathe()
    while true do
        wait(math.random(8, 20) / 10)
        local fish = self.fish[math.random(#self.fish)]
        self:Rise(fish.object.localPosition)
    end
end

function Tank:Rise(place)
    local bubble = Clone(self.objects.bubble, self.objects.fish)
    bubble:SetActive(true)
    self:Start(function()
        local top = self.water:Size().y / 2
        for y = place.y + 40, top, 2 do
            bubble.localPosition = Vec3(place.x + math.sin(y / 30) * 10, y, 0)
            wait()
        end
        Destroy(bubble)
    end)
end

function Tank:Say(sound)
    self.objects.speaker:GetComponent(AudioSource):Play(Load(sound, AudioClip))
end
