use "tale"

-- The letter falls on the square. The balloon brings cards with words that begin with it.
local Letter = class("Letter", Tale)

Letter.lesson = TextAsset  -- the letters, and then a word and its picture in each line

function Letter:OnStart()
    local text = self.lesson.text
    self.letters, self.words = text:match("^[^\n]+"), {}
    for word, picture in text:gmatch("([^\t\n]+)\t([^\n]+)") do self.words[#self.words + 1] = { word = word, picture = picture } end
    self:The("Letter"):GetComponent(Image).sprite = Load("letters/letter_" .. self.letters, Sprite)
    Tale.OnStart(self)
end

function Letter:Tell()
    local letter, name = self:The("Letter"), self.letters:sub(1, 1)
    self:Also(Motion.Go, letter, Vec3(0, 40, 0), 0.7)
    wait(0.6)
    self:Sound("wood", 0.7)
    self:Figure(self.zorp, "cheer", 1)
    Motion.Pulse(letter, 0.2)
    self:Say("Look! This is " .. name .. "!")
    self:Also(Motion.Hop, letter, 60)
    self:Say(name .. "!")

    self:Also(Motion.Go, letter, Vec3(-360, 150, 0), 0.8)
    self:Also(Motion.Grow, letter, 0.5, 0.8)
    self:Also(Motion.Go, self:The("Balloon"), Vec3(330, -40, 0), 1)
    for _, word in ipairs(self.words) do self:Show(name, word) end

    Motion.Fade(self:The("Card"), 0, 0.3)
    self:Also(Motion.Go, letter, Vec3(-100, 40, 0), 0.6)  -- clear of the balloon
    Motion.Grow(letter, 1, 0.6)
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Say(name .. "! Now you can play!")
    wait(0.4)
end

function Letter:Show(name, word)
    local card = self:The("Card")
    card:Find("Picture"):GetComponent(Image).sprite = Load("pictures/" .. word.picture, Sprite)
    card:Find("Word"):GetComponent(Text).text = word.word
    self:Sound("paper")
    Motion.Appear(card, 0.4)
    self:Also(Motion.Pulse, self:The("Letter"), 0.2)
    self:Say(name .. ". " .. word.word .. "!")
    wait(0.5)
end
