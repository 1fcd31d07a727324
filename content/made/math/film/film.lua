use "tale"

-- Tells the lines of its lesson: a sentence, and what comes with it. The first line is the number of the level.
local Film = class("MathFilm", Tale)
Film.lesson = TextAsset
local most, wide, largest, outside = 6, 940, 320, 1300

function Film:OnWake()
    self.things = Copies(self:The("Things"), most)
    ShowPlanet(self.object, tonumber(self.lesson.text:match("%d+")), "evening")
end

function Film:Tell()
    local beats = {}
    for line in Lines(self.lesson.text) do List.Add(beats, Split(line, " ")) end
    table.remove(beats, 1)
    for number, words in ipairs(beats) do
        local length = self:Speak(words[1])
        local start, shown = Now(), self:Bring(words, number)
        wait(math.max(length - (Now() - start), 0) + 0.2)
        self:Cheer(shown, number == #beats)
        if number < #beats then self:TakeAway(shown) end
    end
    wait(0.5)
end

-- How things arrive, in turns: they pop up, roll in from the side or fall from the sky.
local arrivals = {
    function(thing) Motion.Appear(thing, 0.45) end,
    function(thing, place)
        thing.localPosition = place + Vec3(outside, 0, 0)
        thing:SetActive(true)
        Motion.Go(thing, place, 0.8, 60)
    end,
    function(thing, place)
        thing.localPosition = place + Vec3(0, outside / 2, 0)
        thing:SetActive(true)
        Motion.Go(thing, place, 0.45)
        Motion.Hop(thing, 40, 0.3)
    end,
}

function Film:Bring(words, number)
    local count, shown = #words - 1, {}
    ShowTogether(words)
    local step = math.min(wide / count, largest)
    for i = 1, count do
        local thing = self.things[i]
        Show(thing, words[i + 1])
        thing.localPosition = Vec3((i - (count + 1) / 2) * step, 0, 0)
        thing:SetLocalScale(Vec3(1, 1, 1) * (step - 24) / 150)
        self:Also(arrivals[(number - 1) % #arrivals + 1], thing, thing.localPosition)
        self:Sound("tap", 0.8 + 0.12 * i)
        shown[i] = thing
        wait(0.4)
    end
    return shown
end

function Film:Cheer(shown, isLast)
    for i, thing in ipairs(shown) do
        self:Also(Motion.Hop, thing, 44, 0.45)
        wait(0.12)
    end
    if not isLast then return end
    self:Sound("cheer")
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    wait(1.2)
end

function Film:TakeAway(shown)
    wait(0.2)
    for _, thing in ipairs(shown) do
        self:Start(function()
            Motion.Grow(thing, 0.01, 0.2)
            thing:SetActive(false)
        end)
    end
    wait(0.3)
end
