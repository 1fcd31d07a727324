-- A train comes with a word on its wagons, but one wagon is empty. The child loads the character, hears the word, and off it goes.
local Train = class("Games.Train", Lesson.Game)

local wagonGap, cardGap, outside = 220, 190, 1400

local function charactersOf(word)
    local characters = {}
    for _, code in utf8.codes(word) do characters[#characters + 1] = utf8.char(code) end
    return characters
end

function Train:OnWake()
    self.words = Items(TheLesson.words)
    self.stars = #self.words
    Lesson.Game.OnWake(self)
    self.train, self.thought = self.object:Find("Train"), self.object:Find("Thought")
    self.engine, self.wagons = self.train:Find("Engine"), { self.train:Find("Wagon") }
    local cards = self.object:Find("Cards")
    for _ = 1, 2 do Clone(cards:Child(0), cards) end
    self.cards = cards:Children()
    for i, card in ipairs(self.cards) do
        card.anchoredPosition = Vec2((i - 2) * cardGap, 0)
        card:SetActive(false)
    end
end

function Train:Play()
    for _, word in ipairs(self.words) do self:Bring(word) end
end

function Train:Bring(word)
    local gap = self:Load(word)
    self:Drive(-outside, 0)
    self:Deal()
    self:ShowPicture(word)
    self:SayAll(word .. "！")
    local card = self:Choose("少了一个字。把" .. self.character .. "放上去！", self.cards, function(c) return TextOf(c) == self.character end,
        function(wrong)
            self:Say("这是" .. TextOf(wrong) .. "。")
            Hop(wrong, 60)
        end)
    self:Put(card, gap)
    self:WinStar(gap.position)
    self:SayAll(word .. "！")
    self.thought:SetActive(false)
    self:Drive(0, outside)
end

-- The word on the wagons, with the engine in front. Comes back with the load that is missing.
function Train:Load(word)
    local characters, gap = charactersOf(word), nil
    while #self.wagons < #characters do self.wagons[#self.wagons + 1] = Clone(self.wagons[1], self.train) end
    local left = -(#characters * wagonGap + 40) / 2
    for i, wagon in ipairs(self.wagons) do
        wagon:SetActive(i <= #characters)
        wagon.anchoredPosition = Vec2(left + (i - 0.5) * wagonGap, 0)
        local load = wagon:Find("Load")
        SetText(load:Child(0), characters[i] or "")
        load:SetActive(characters[i] ~= self.character or gap ~= nil)
        if not load:IsActive() then gap = load end
    end
    self.engine.anchoredPosition = Vec2(left + #characters * wagonGap + 140, 0)
    return gap
end

function Train:Drive(from, to)
    self:Sound("whoosh")
    local y = self.train.anchoredPosition.y
    Glide(1.6, function(part)
        if to > 0 then part = 1 - (1 - part) ^ (1 / 3) end  -- it starts slowly when it leaves
        self.train.anchoredPosition = Vec2(from + (to - from) * part, y + 3 * math.sin(part * 40))
    end)
end

function Train:Deal()
    local others = Items(TheLesson.others)
    local characters = List.Shuffle { self.character, others[math.random(2)], others[math.random(3, 4)] }
    for i, card in ipairs(self.cards) do
        SetText(card, characters[i])
        card:SetActive(true)
        card.localScale = Vec3(0, 0, 0)
        self:Start(function() ScaleTo(card, 1, 0.3) end)
    end
end

function Train:Put(card, gap)
    self:Sound("right")
    local home = card.anchoredPosition
    FlyTo(card, gap.position, 0.4)
    gap:SetActive(true)
    for _, each in ipairs(self.cards) do each:SetActive(false) end
    card.anchoredPosition = home
    self:Burst(gap.position)
end

function Train:ShowPicture(word)
    local picture = TheLesson.pictures and TheLesson.pictures[word]
    self.thought:SetActive(picture ~= nil)
end
