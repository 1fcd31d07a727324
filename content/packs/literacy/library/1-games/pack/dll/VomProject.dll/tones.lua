-- The voice goes up or down when it says a character. The child leads the character along that way, and then opens its words.
local Tones = class("Games.Tones", Lesson.WordGame)

-- How high the voice is, from the first star to the last.
local ways = {
    { 5, 5, 5, 5, 5, 5, 5 }, { 2, 2.3, 2.8, 3.4, 4, 4.6, 5 }, { 3, 2, 1.2, 1, 1.6, 2.8, 4 }, { 5, 4.5, 3.9, 3.2, 2.5, 1.8, 1 }, { 3, 2.8, 2.6 },
}
local marks = { "āēīōūǖ", "áéíóúǘ", "ǎěǐǒǔǚ", "àèìòùǜ" }
local wide, high, low, reach = 520, 44, -130, 100

local function toneOf(pinyin)
    for _, code in utf8.codes(pinyin) do
        for tone, letters in ipairs(marks) do
            if code > 127 and letters:find(utf8.char(code), 1, true) then return tone end
        end
    end
    return #ways
end

function Tones:OnWake()
    self.stars = 2 + #Items(TheLesson.words)
    Lesson.Game.OnWake(self)
    self.way, self.taken = ways[toneOf(TheLesson.pinyin)], 0
    self.cards = Copies(self:The("Cards"), #self.words)
    self.rider, self.steps = self:The("Rider"), Copies(self:The("Steps"), #self.way)
    for i, step in ipairs(self.steps) do
        step.localPosition = Vec3(((i - 1) / (#self.way - 1) - 0.5) * wide * #self.way / 7, low + self.way[i] * high, 0)
    end
    self.rider:GetComponentBelow(Text).text = self.character
    local touches = self:The("Field"):GetComponent(PointerEvents)
    touches.onDown:Add(function(event) self:Lead(event.position) end, self)
    touches.onDrag:Add(function(event) self:Lead(event.position) end, self)
end

-- The next star is taken when a finger comes near it.
function Tones:Lead(pixel)
    if not self.request or self.request.answer or not self.taken then return end
    local step = self.steps[self.taken + 1]
    if not step then return end
    if Distance(self:The("Steps"):ToLocal(pixel), Vec2(step.localPosition.x, step.localPosition.y)) > reach then return end
    self.taken = self.taken + 1
    self.request.things = { self.steps[self.taken + 1] or step }
    self.quietSince = Now()
    self:Sound("tap", 0.7 + self.way[self.taken] * 0.2)
    step:GetComponent(Image).color = Color("#FFFFFF")
    self:Start(function() Motion.Go(self.rider, step.localPosition, 0.15) end)
    if self.taken == #self.steps then self.request.answer = self.rider end
end

function Tones:Tell()
    self:Say(self.called .. "！")
    self:Walk("声音是这样走的。|带着" .. self.called .. "，走过小星星！")
    self:Walk("再走一次！")
    self:The("Way"):SetActive(false)
    self:OpenWords()
end

function Tones:Walk(question)
    self.taken = 0
    for _, step in ipairs(self.steps) do step:GetComponent(Image).color = Color("#FFFFFF70") end
    Motion.Go(self.rider, self.steps[1].localPosition + Vec3(-108, 0, 0), 0.4)
    self:Await({ question = question, things = { self.steps[1] } })
    self:WinStar(self.rider)
    self:Say(self.called .. "！跟我说：" .. self.called .. "！")
    wait(1.5)
end

function Tones:OpenWords()
    for i, card in ipairs(self.cards) do
        card.localPosition = Vec3((i - (#self.cards + 1) / 2) * 270, 0, 0)
        card.name = self.words[i]
        self:Start(function() Motion.Appear(card) end)
    end
    local closed = List.Copy(self.cards)
    while #closed > 0 do
        local card = self:AwaitTap(#closed == #self.cards and "卡片上有什么词？|点一点！" or "再点一张！", closed)
        List.Remove(closed, card)
        self.found[card] = true
        self:Turn(card)
        self:WinStar(card)
        self:Say(card.name .. "！")
    end
    wait(1)
end

function Tones:Turn(card)
    Motion.Over(0.2, function(part) card:SetLocalScale(Vec3(1 - part, 1, 1)) end)
    card:Find("Back"):SetActive(false)
    self:ShowWord(card, card.name)
    Motion.Over(0.2, function(part) card:SetLocalScale(Vec3(part, 1, 1)) end)
end
