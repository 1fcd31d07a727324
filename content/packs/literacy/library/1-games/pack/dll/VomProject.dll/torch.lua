-- It is dark, and only eyes blink. Where the finger goes there is light; whoever sits there holds up a sign.
local Torch = class("Games.Torch", Lesson.Game)
Torch.opening, Torch.question = "天黑了，谁在那儿？", "用灯照一照，找到%s！"
Torch.praise, Torch.hint = "找到我啦！%s！", "我是%s，晚安！"
Torch.animals = { "owl", "fox", "raccoon", "hedgehog", "cat_face", "mouse_face", "koala", "panda" }

local places = { { -330, 6 }, { 0, 100 }, { 330, 6 }, { -150, -134 }, { 150, -134 } }
local near, far = 110, 270  -- from the middle of the light to its edge

function Torch:OnWake()
    Lesson.Game.OnWake(self)
    local animals = List.Shuffle(List.Copy(self.animals))
    self.light, self.hosts, self.aim = self:The("Light"), Copies(self:The("Hosts"), #places), Vec3(0, -40, 0)
    for i, host in ipairs(self.hosts) do
        host:SetActive(false)
        host.localPosition = Vec3(places[i][1], places[i][2], 0)
        host:Find("Body/Animal"):GetComponent(Image).sprite = Load("pictures/" .. animals[i], Sprite)
    end
    local touches = self.object:GetComponent(PointerEvents)
    touches.onDown:Add(function(event) self:Aim(event.position) end, self)
    touches.onDrag:Add(function(event) self:Aim(event.position) end, self)
    self:Light()
end
function Torch:Aim(pixel)
    local place = self.object:ToLocal(pixel)
    self.aim, self.quietSince = Vec3(place.x, place.y, 0), Now()
end

-- 0 in the dark, 1 in the light.
function Torch:Brightness(host)
    return math.max(0, math.min(1, (far - Distance(host.localPosition, self.light.localPosition)) / (far - near)))
end
function Torch:OnFrame()
    for i, host in ipairs(self.hosts) do
        host:Find("Eyes"):SetLocalScale(Vec3(1, (Now() + i * 0.7) % 3 < 0.15 and 0.1 or 1, 1))
    end
    local way = self.aim - self.light.localPosition
    if not self.isScattering and Distance(way, Vec3()) < 0.5 then return end
    self.light.localPosition = self.light.localPosition + way * math.min(Delta() * 12, 1)
    self:Light()
end
function Torch:Light()
    for _, host in ipairs(self.hosts) do
        local bright = self:Brightness(host)
        host:Find("Body"):GetComponent(CanvasGroup).alpha = bright
        host:Find("Eyes"):GetComponent(CanvasGroup).alpha = 1 - bright
    end
end

function Torch:Tell()
    self:Meet()
    for round = 1, self.stars do
        local sign, count = self:SignOf(round), math.min(self:InStep(1, 2, 3, 4) + round, #places)
        for i, host in ipairs(self.hosts) do host:SetActive(i <= count) end
        for i, each in ipairs(self:Mix(sign, count)) do self:Show(self.hosts[i], each) end
        local host = self:AwaitTap(self:QuestionOf(round), Named(self.hosts, sign))
        self:WinStar(host)
        self:Praise(sign)
        if round < self.stars then self:Scatter() end
    end
end

-- The animals run to other places, in the dark.
function Torch:Scatter()
    self:Sound("giggle")
    self.isScattering = true
    for i, place in ipairs(List.Shuffle(List.Copy(places))) do self:Also(Motion.Go, self.hosts[i], Vec3(place[1], place[2], 0), 0.8, 60) end
    wait(0.9)
    self.isScattering = false
end

-- A touch in the dark brings the light there; only those who are in the light can be found.
function Torch:Touch(host)
    if List.Contains(self.hosts, host) and self:Brightness(host) < 0.5 then
        self.aim, self.quietSince = host.localPosition, Now()
        return self:Sound("tap")
    end
    Lesson.Game.Touch(self, host)
end
