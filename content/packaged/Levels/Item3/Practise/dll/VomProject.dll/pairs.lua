-- Two cards belong together: a character and what it means. Cards that don't match turn back.
use "story"

local Pairs = class("Pairs", Story)

function Pairs:OnWake() self:ChangePlaces(self:All("Cards")) end

function Pairs:Tell()
    local closed = self:All("Cards")
    local question = "翻一翻卡片！|找一找，哪个字和哪张图是朋友？"
    while #closed > 0 do
        local first = self:Open(closed, question)
        self.first = first
        local second = self:Open(closed, self:Word(first) .. "！|它的朋友在哪里？")
        self.first = nil
        self:Speak(self:Word(second))
        wait(0.9)
        if self:Word(first) == self:Word(second) then
            for _, card in ipairs { first, second } do self:Also(Motion.Hop, card, 40) end
            self:Burst(first)
            self:Burst(second)
            self:Sound("right")
            question = self:Word(first) .. "！找到啦！|还有哪些是朋友？"
            if #closed == 0 then
                self:WonAll()
                self:Say(self:Word(first) .. "！都找到啦！")
            end
        else
            for _, card in ipairs { first, second } do
                self:Start(function() self:Flip(card, false) end)
                closed[#closed + 1], self.found[card] = card, nil
            end
            question = "不是朋友。|再找一找！"
            wait(0.4)
        end
    end
end

function Pairs:Word(card) return card:Find("Face"):Child(0).name end

-- Once a card is open, the finger shows its partner. Otherwise it would lead to the same two cards again and again.
function Pairs:Help()
    for _, card in ipairs(self.first and self:IsListening() and self.request.things or {}) do
        if self:Word(card) == self:Word(self.first) then return { card } end
    end
    return Story.Help(self)
end

function Pairs:Open(closed, question)
    local card = self:AwaitTap(question, closed)
    List.Remove(closed, card)
    self.found[card] = true
    self:Flip(card, true)
    return card
end

-- Turning a card over isn't a success yet.
function Pairs:Succeed() self:Sound("whoosh", 1.5) end

function Pairs:Flip(card, open)
    Motion.Over(0.14, function(part) card:SetLocalScale(Vec3(1.01 - part, 1, 1)) end)
    card:Find("Face"):SetActive(open)
    Motion.Over(0.14, function(part) card:SetLocalScale(Vec3(math.max(part, 0.01), 1, 1)) end)
end
