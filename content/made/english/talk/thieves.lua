use "tale"

-- The words stand on the meadow. Monsters come, and each takes one along.
local Thieves = class("Thieves", Tale)
Thieves.text = TextAsset  -- the letter, and then a word and its picture in each line
local shown = 4

function Thieves:OnStart()
    local text = self.text.text
    self.letter, self.words = text:match("^[^\n]+"), {}
    for word, picture in text:gmatch("([^\t\n]+)\t([^\n]+)") do self.words[#self.words + 1] = { word = word, picture = picture } end
    self:Lay()
    Tale.OnStart(self)
end

function Thieves:Lay()
    local first, sign = self:The("Word"), self:The("Words")
    self.cards = {}
    for i = 1, math.min(shown, #self.words) do
        local card = i == 1 and first or Clone(first, sign)
        card.localPosition = Vec3(-60 + (i - 1) * 200, 60 + (i % 2) * 60, 0)
        card:Find("Picture"):GetComponent(Image).sprite = Load("pictures/" .. self.words[i].picture, Sprite)
        self.cards[i] = card
    end
end

function Thieves:Tell()
    self:Say("Look at our words!")
    for i = #self.cards, 1, -1 do self:Take(i) end
    self:Figure(self.zorp, "sad")
    self:Say("Oh no! The monsters have our words!")
    self:Figure(self.vom, "cheer", 2)
    local letter = self:The("Letter")
    letter:GetComponent(Image).sprite = Load("letters/letter_" .. self.letter, Sprite)
    self:Also(Motion.Appear, letter)
    self:Say("Write the letter " .. self.letter .. ". Then we'll get them back!")
    wait(0.3)
end

function Thieves:Take(i)
    local monster, card = self:The("Monster" .. i), self.cards[i]
    self:Also(function()
        Motion.Go(monster, Vec3(card.localPosition.x, -190, 0), 0.7)
        Motion.Go(card, Vec3(card.localPosition.x, -32, 0), 0.2)  -- onto its sign
        self:Sound("whoosh")
        self:Also(Motion.Go, card, Vec3(1100, -32, 0), 1)
        Motion.Go(monster, Vec3(1100, -190, 0), 1)
    end)
    wait(0.95)
    self:Say(self.words[i].word .. "!")
end
