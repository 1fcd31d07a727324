-- A train comes with a word on its wagons, but one wagon is empty. The child loads the character, hears the word, and off it goes.
local Train = class("Games.Train", Lesson.WordGame)

local wagonGap, engineLength, cardGap, outside = 220, 280, 190, 1500

function Train:OnWake()
    Lesson.WordGame.OnWake(self)
    self.train, self.wagons, self.cards = self:The("Train"), self:The("Wagons"), Copies(self:The("Cards"), 3)
    for i, card in ipairs(self.cards) do
        card.localPosition = Vec3((i - 2) * cardGap, 0, 0)
        card:SetActive(false)
    end
end

function Train:Tell()
    for _, word in ipairs(self.words) do self:Bring(word) end
end

function Train:Bring(word)
    local gap = self:Load(word)
    self:Drive(-outside, 0)
    self:ShowPicture(word)
    self:Say(word .. "！")
    self:Deal(self.cards, self.character)
    local card = self:AwaitDrop("少了一个字。|把" .. self.called .. "放上去！", self.cards, { gap },
        function(piece) return piece.name == self.character end)
    self:WinStar(card)
    self:Put(card, gap)
    self:Say(word .. "！")
    self:The("Thought"):SetActive(false)
    self:Drive(0, outside)
end

-- Puts the word on the wagons, with the engine in front; all of it shrinks where the screen is too narrow. Returns the missing load.
function Train:Load(word)
    local characters, gap = CharactersOf(word), nil
    local length, engine = #characters * wagonGap + engineLength, self:The("Engine")
    local left, scale = -length / 2, math.min(self.object:Size().x / length, 1)
    self.train:SetLocalScale(Vec3(scale, scale, 1))
    for i, wagon in ipairs(Copies(self.wagons, #characters)) do
        wagon:SetActive(i <= #characters)
        wagon.localPosition = Vec3(left + (i - 0.5) * wagonGap, 0, 0)
        local load = wagon:Find("Load")
        load:Child(0):SetActive(true)
        if characters[i] then self:Show(load:Child(0), characters[i]) end
        if characters[i] == self.character then gap = gap or load end
    end
    gap:Child(0):SetActive(false)
    engine.localPosition = Vec3(-left - engineLength / 2, engine.localPosition.y, 0)
    return gap
end

function Train:Drive(from, to)
    self:Sound("whoosh")
    local height = self.train.localPosition.y
    Motion.Over(1.6, function(part)
        local way = to > 0 and part * part or Motion.Ease(part)  -- it comes to a halt, and starts slowly
        self.train.localPosition = Vec3(from + (to - from) * way, height + 3 * math.sin(way * 40), 0)
    end)
    self.train.localPosition = Vec3(to, height, 0)
end

function Train:Put(card, gap)
    gap:Child(0):SetActive(true)
    for _, each in ipairs(self.cards) do each:SetActive(false) end
    card.localPosition = card:GetComponent("Story.Piece").home
end

function Train:ShowPicture(word)
    local picture = TheLesson[word]
    self:The("Thought"):SetActive(picture ~= nil)
    if picture then self:The("Picture"):GetComponent(Image).sprite = Load("pictures/" .. picture, Sprite) end
end
