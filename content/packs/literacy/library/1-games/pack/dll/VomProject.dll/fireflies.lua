-- Fireflies hang in the sky where the strokes of the character begin, bend and end. The child leads from one to the next, as it is
-- written, and the character shines like a constellation.
local Fireflies = class("Games.Fireflies", Lesson.Game)
Fireflies.stars = 2

local size, reach = 0.42, 74  -- UI units for each unit of the strokes' square; how near the finger has to come
local dim, bright = Color("#FFFFFF90"), Color("#FFFFFF")

function Fireflies:OnWake()
    Lesson.Game.OnWake(self)
    local strokes, lines, drawn = {}, 0, self:InStep(3, 4, 4, 5)  -- the first ones shine already
    for stroke in TheLesson.strokes:gmatch("%S+") do
        local places = {}
        for x, y in stroke:gmatch("(%-?%d+),(%-?%d+)") do places[#places + 1] = Vec3(x - 512, y - 388, 0) * size end
        strokes[#strokes + 1], lines = places, lines + #places - 1
    end
    self.lines, self.way = Copies(self:The("Lines"), lines), {}
    for i, places in ipairs(strokes) do
        for k, place in ipairs(places) do
            local line = k > 1 and table.remove(self.lines) or nil
            if line then Stretch(line, places[k - 1], place) end
            if i > #strokes - drawn then List.Add(self.way, { place = place, line = line }) end
        end
    end
    self.flies = Copies(self:The("Flies"), #self.way)
    for i, fly in ipairs(self.flies) do fly.localPosition = self.way[i].place end
    self:Darken()
    local touches = self:The("Field"):GetComponent(PointerEvents)
    touches.onDown:Add(function(event) self:Lead(event.position) end, self)
    touches.onDrag:Add(function(event) self:Lead(event.position) end, self)
end

function Fireflies:Darken()
    self.taken = 0
    for i, step in ipairs(self.way) do
        if step.line then step.line:SetActive(false) end
        self.flies[i]:GetComponent(Image).color = dim
    end
end

function Fireflies:Tell()
    for round = 1, self.stars do
        if round > 1 then self:Darken() end
        local question = (round == 1 and "萤火虫排好队啦！|" or "真亮！再画一次！|") .. "从最亮的开始，一个一个连起来！"
        self:Await({ question = question, things = { self.flies[1] } })
        self:WinStar(self.flies[#self.flies])
        self:Say(self.called .. "！")
        wait(0.8)
    end
end

function Fireflies:Lead(pixel)
    local fly = self:IsListening() and self.flies[self.taken + 1]
    if not fly then return end
    local finger = self:The("Flies"):ToLocal(pixel)
    if Distance(finger, Vec2(fly.localPosition.x, fly.localPosition.y)) > reach then return end
    self.taken, self.quietSince = self.taken + 1, Now()
    self:Sound("bell", 0.8 + 0.06 * self.taken)
    fly:GetComponent(Image).color = bright
    if self.way[self.taken].line then self.way[self.taken].line:SetActive(true) end
    self.request.things = { self.flies[self.taken + 1] or fly }
    if self.taken == #self.flies then self.request.answer = fly end
end

-- The fireflies flicker, the next one most of all.
function Fireflies:OnFrame()
    for i, fly in ipairs(self.flies) do
        local isNext = i == self.taken + 1
        fly:SetLocalScale(Vec3(1, 1, 1) * ((isNext and 1.5 or 0.8) + (isNext and 0.25 or 0.08) * math.sin(Now() * 5 + i)))
    end
end
