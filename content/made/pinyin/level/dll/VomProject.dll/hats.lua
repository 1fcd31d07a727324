-- A sound has lost its hat. It says how it wants to sound, and the child puts that tone on it. In a wrong hat it says itself wrongly.
local Hats = class("Pinyin.Hats", Lesson.Game)
Hats.letters = "letters/letter_"  -- they stay where they are when a mark comes to them

local tones = { a = "āáǎà", o = "ōóǒò", e = "ēéěè", i = "īíǐì", u = "ūúǔù" }
local marks, colors, gap = { "ˉ", "ˊ", "ˇ", "ˋ" }, { "#FFE08A", "#FFB59E", "#B9E3F8", "#D6C0F7" }, 148

-- "bà" → "ba"
local function bare(sound)
    for vowel, marked in pairs(tones) do
        for _, code in utf8.codes(marked) do sound = sound:gsub(utf8.char(code), vowel) end
    end
    return sound
end
-- The mark stands on a or e, on the o of ou, or on the last vowel.
local function inTone(sound, tone)
    local place = sound:find("[ae]") or sound:find("ou") or sound:find("[iou][^iou]*$")
    local marked = tones[sound:sub(place, place)]
    return sound:sub(1, place - 1) .. utf8.char(utf8.codepoint(marked, utf8.offset(marked, tone))) .. sound:sub(place + 1)
end

function Hats:OnWake()
    Lesson.Game.OnWake(self)
    self.guest, self.head, self.hats = self:The("Guest"), self:The("Head"), Copies(self:The("Hats"), #marks)
    for i, hat in ipairs(self.hats) do
        hat.name = "Hat" .. i
        hat.localPosition = Vec3((i - (#marks + 1) / 2) * gap, 0, 0)
        hat:GetComponentBelow(Image).color = Color(colors[i])
        hat:FindBelow("Mark"):GetComponent(Image).sprite = Load("letters/letter_" .. marks[i], Sprite)
    end
end

function Hats:Tell()
    for round, tone in ipairs(List.Shuffle { 1, 2, 3, 4 }) do
        self.sound = bare(self:SoundOf(self:SignOf(round)))
        local sound = inTone(self.sound, tone)
        self:Draw(self.guest, self.sound)
        self:Also(Motion.Appear, self.guest)
        local question = (round == 1 and "我的帽子呢？|" or "") .. "我是" .. Quoted(sound) .. "！戴哪顶帽子？"
        local hat = self:AwaitDrop(question, self.hats, { self.head }, function(piece) return piece.name == "Hat" .. tone end)
        self:PutOn(hat, sound)
        self:WinStar(self.guest)
        self:Say(Quoted(sound) .. "！")
        wait(0.3)
        Motion.Go(hat, hat:GetComponent("Story.Piece").home, 0.4)
    end
end

function Hats:PutOn(hat, sound)
    hat.position = self.head.position
    self:Draw(self.guest, sound)
end

-- A touch lets the child hear the sound again.
function Hats:Touch(thing)
    if thing ~= self.guest then return Lesson.Game.Touch(self, thing) end
    self:Also(Motion.Hop, thing, 30)
    self:Ask()
end

-- The sound hears itself in a wrong tone, and throws the hat off.
function Hats:Refuse(hat)
    local request, wrong = self.request, inTone(self.sound, tonumber(hat.name:sub(4)))
    self:PutOn(hat, wrong)
    self:Say(Quoted(wrong) .. "？不对不对！")
    if self.request ~= request or request.answer then return end
    self:Draw(self.guest, self.sound)
    self:Ask()
end
