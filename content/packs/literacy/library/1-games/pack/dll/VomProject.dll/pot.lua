-- Word soup: the character goes into the pot, the child stirs, and out of the steam comes a word with it.
local Pot = class("Games.Pot", Lesson.WordGame)

local cardGap, stirring, turns = 190, 1900, 4  -- UI units that the spoon has to go, and how often it goes round

function Pot:OnWake()
    Lesson.WordGame.OnWake(self)
    self.pot, self.spoon, self.cards = self:The("Pot"), self:The("Spoon"), Copies(self:The("Cards"), 3)
    for i, card in ipairs(self.cards) do
        card.localPosition = Vec3((i - 2) * cardGap, 0, 0)
        card:SetActive(false)
    end
end

function Pot:Tell()
    for i, word in ipairs(self.words) do
        self:Deal(self.cards, self.character)
        local card = self:AwaitDrop((i == 1 and "我们来煮汤！|" or "") .. "把" .. self.called .. "字卡放进锅里！", self.cards, { self.pot },
            function(piece) return piece.name == self.character end)
        for _, each in ipairs(self.cards) do each:SetActive(false) end
        card.localPosition = card:GetComponent("Story.Piece").home
        self:Sound("water")
        local way = 0
        self:AwaitWork("搅一搅，会煮出什么？", self.pot, function(more)
            way = way + more
            self:Stir(way / stirring)
            return way / stirring
        end)
        self:Serve(word)
    end
end

function Pot:Stir(part)
    local angle = part * turns * 2 * math.pi
    self.spoon.localPosition = Vec3(math.cos(angle) * 70, 150 + math.sin(angle) * 14, 0)
    self.pot.localAngles = Vec3(0, 0, 4 * math.sin(angle * 2))
    self:The("Steam"):GetComponent(CanvasGroup).alpha = math.min(part, 1)
    self:The("Steam"):SetLocalScale(Vec3(1, 1, 1) * (0.5 + part / 2))
end

function Pot:Serve(word)
    local dish = self:The("Dish")
    self:ShowWord(dish, word)
    dish.localPosition = Vec3(0, 20, 0)
    self:Also(Motion.Appear, dish)
    Motion.Go(dish, Vec3(0, 90, 0), 0.6)
    self:WinStar(dish)
    self:Say(word .. "！")
    wait(0.5)
    self:Stir(0)
    dish:SetActive(false)
end

-- The pot hiccups, and the card jumps out.
function Pot:Refuse()
    self:Sound("puff")
    self:Also(Motion.Hop, self.pot, 40)
    wait(0.3)
end
