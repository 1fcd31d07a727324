use "motion"

-- The film of a song: its words, which light up as they are sung, and pictures of them that hop with the beat. Its text says what
-- comes at which second.
local Song = class("Song", Component)
Song.text, Song.tune = TextAsset, AudioClip
local kSung, kMiddle, kRoom = "#FF7A59", 20, 420

local rows = {}  -- "words", "show", "beat" … with a list each

function Song:OnStart()
    for name, value in self.text.text:gmatch("([^\t\n]+)\t([^\n]*)") do
        rows[name] = rows[name] or {}
        List.Add(rows[name], value)
    end
    self.start, self.pictures = Now(), {}
    self.vom, self.zorp = self:The("Vom"), self:The("Zorp")
    local ground = Spawn("places/" .. rows.place[1], self:The("Ground"))
    Destroy(ground:Find("Tune"))
    local tune = self:The("Tune"):GetComponent(AudioSource)
    tune:Play(self.tune)
    for _, figure in ipairs { self.vom, self.zorp } do figure:GetComponent(ArmatureView):Play("dance", 0) end

    self:Title()
    self:Each("words", self.Words)
    self:Each("show", self.Show)
    self:Each("beat", self.Beat)
    self:Start(function()
        self:Until(tonumber(rows["end"][1]) - 2)
        for _, figure in ipairs { self.vom, self.zorp } do figure:GetComponent(ArmatureView):Play("cheer", 0) end
        self:Until(tonumber(rows["end"][1]))
        self.object:GetComponent(FilmScene):End()
    end)
end

function Song:The(name) return self.object:Find(name) or error("the scene has no " .. name, 2) end
function Song:Until(second) while Now() - self.start < second do wait() end end

-- Calls `tell` with the rest of each row when its second has come.
function Song:Each(name, tell)
    self:Start(function()
        for _, row in ipairs(rows[name] or {}) do
            local second, rest = row:match("^(%S+) ?(.*)$")
            self:Until(tonumber(second))
            self:Start(function() tell(self, rest) end)
        end
    end)
end

function Song:Title()
    self:The("Words/Text"):GetComponent(Text).text = rows.title[1]
    self:Start(function() Motion.Appear(self:The("Words"), 0.5) end)
    self:Start(function() self:Show(rows.picture[1]) end)
    self:Start(function()
        self:Until(1)
        local name = rows.title[1]:gsub("[^%a ]", "")  -- said aloud for children who can't read
        self:The("Voice"):GetComponent(AudioSource):Play(Load(name, AudioClip))
    end)
end

function Song:Words(row)
    local words, times = {}, {}
    for second, word in row:gmatch("(%S+)=(%S+)") do
        List.Add(times, tonumber(second))
        List.Add(words, word)
    end
    local text = self:The("Words/Text"):GetComponent(Text)
    for i = 1, #words do
        self:Until(times[i])
        text.text = "<color=" .. kSung .. ">" .. table.concat(words, " ", 1, i) .. "</color> " .. table.concat(words, " ", i + 1)
    end
end

function Song:Show(row)
    for _, old in ipairs(self.pictures) do Destroy(old) end
    local pictures, names = {}, {}
    self.pictures = pictures
    for name in row:gmatch("%S+") do List.Add(names, name) end
    local size = math.min(kRoom / #names, 230)
    for i, name in ipairs(names) do
        local picture = Clone(self:The("Picture"), self.object)
        picture:GetComponent(Image).sprite = Load("pictures/" .. name, Sprite)
        picture:SetSize(Vec2(size, size))
        picture.localPosition = Vec3((i - (#names + 1) / 2) * size, kMiddle + (i % 2 == 0 and 26 or 0), 0)
        List.Add(pictures, picture)
        self:Start(function() Motion.Appear(picture, 0.35) end)
        wait(0.12)
        if self.pictures ~= pictures then return end
    end
end

-- One after the other, as children in a row do.
function Song:Beat()
    self.count = (self.count or 0) + 1
    local picture = self.pictures[(self.count - 1) % math.max(#self.pictures, 1) + 1]
    if picture and Exists(picture) then Motion.Hop(picture, 26, 0.3) end
end
