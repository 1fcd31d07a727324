use "motion"

-- Reads the open pages aloud, the left one first. After that the book turns by itself, if the child likes that, or it ends.
local Teller = class("EnglishBook.Teller", Component)

local read, unread = Color("#1F6FE5"), Color("#34315A")
local twitch = 30  -- pixels: a finger that moved farther wanted to turn the page

-- Remembers the pages, since the open book takes them out of the object in which they came.
function Teller:OnWake()
    local pages = self.object:Parent():Children()
    self.pages, self.last, self.sheet = {}, #pages // 2 - 1, 1
    for _, page in ipairs(pages) do self.pages[page.name] = page end
    self.voices = "book" .. BookSceneHelper.LevelId .. "/Audios/"
end

function Teller:OnStart()
    self:ShowMeanings(Preferences.GetInt("IsAutoTranslate") == 1)

    Messenger.AddListener("currentPaper", function(sheet) self.next = math.tointeger(tonumber(sheet)) end, self)
    Messenger.AddListener("refreshNextPreBtn", function()
        self.sheet = self.next
        self:Read(self:Left())
    end, self)
    Messenger.AddListener("OpenAutoPageTurning", function()
        if not self.reading then Messenger.Broadcast("AutoClip") end
    end, self)
    Messenger.AddListener("BookTranslate", function() self:ShowMeanings(true) end, self)
    Messenger.AddListener("StopBookTranslate", function() self:ShowMeanings(false) end, self)
    self:Listen("LeftHotSpot", 0)
    self:Listen("RightHotSpot", 1)
    self:Read(self:Left())
end

function Teller:Left() return self.sheet * 2 - 1 end

-- A tap on a page reads it once more.
function Teller:Listen(spot, side)
    Find(spot):GetComponent(PointerEvents).onClick:Add(function(event)
        if Distance(event.position, event.pressPosition) < twitch then self:Read(self:Left() + side) end
    end, self)
end

function Teller:ShowMeanings(areShown)
    for _, page in pairs(self.pages) do
        local meaning = page:Find("Meaning")
        if meaning then meaning:SetActive(areShown) end
    end
end

function Teller:Read(first)
    if self.reading then self.reading:Stop() end
    for _, page in pairs(self.pages) do
        if page:Find("Sentence") then page:Find("Sentence"):GetComponent(Text).color = unread end
    end
    self.reading = self:Start(function()
        wait(0.5)
        for page = first, self:Left() + 1 do self:ReadPage(page) end
        self.reading = nil
        Messenger.Broadcast(self.sheet == self.last and "PlayerEnd" or "AutoClip")
    end)
end

function Teller:ReadPage(number)
    local page = self.pages["Page" .. number]
    local sentence = page:Find("Sentence"):GetComponent(Text)
    local voice = ResourcesUtil.Load(self.voices .. number - 1 .. ".mp3", AudioClip)
    sentence.color = read
    self.object:GetComponent(AudioSource):Play(voice)
    self:Start(function() Motion.Pulse(page:Find("Picture"), 0.04, 0.7) end)
    wait((voice and voice:Length() or 1) + 0.6)
    sentence.color = unread
end
