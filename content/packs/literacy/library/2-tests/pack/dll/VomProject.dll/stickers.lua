use "tale"

-- A sheet of stickers: each character that is found brings one. After the fifth the child finds them by ear alone.
local Stickers = class("Stickers", Tale)

local pictures = { "cat", "dog", "duck", "frog", "fish", "bee", "butterfly", "chick", "bear", "deer", "dragon", "hamster", "horse", "eagle", "hen",
                   "balloon", "cake", "candy", "car", "castle", "flower", "gift", "gem", "guitar", "helicopter", "heart", "apple", "boat", "bus" }
local byEar = 5     -- from this question on, counted from 0
local helpAfter = 2  -- mistakes

function Stickers:OnStart()
    self.game = FindComponent(GameCard)
    local sheet = self:The("Places")
    while sheet:ChildCount() < self.game.totalNumber do Clone(sheet:Child(0), sheet) end
    self.places, self.pictures = sheet:Children(), List.Shuffle(List.Copy(pictures))
    for i = 1, self.game.kpCount do self:Fill(i) end
    for _, figure in ipairs { self:The("Vom"), self:The("Zorp") } do
        figure:GetComponent(Button).onClick:Add(function()
            self:Figure(figure, "cheer")
            self:Also(Motion.Hop, figure, 40)
        end, self)
    end
    Tale.OnStart(self)
end

function Stickers:Tell()
    local game = self.game
    game.ActionChooseTrueAfterClicking = function(question) self:Also(self.Win, self, question + 1) end
    game.ActionChooseTrue = function() self.isAnswered = true end
    game.ActionChooseFalse = function() self:Miss() end
    while game.kpCount < game.totalNumber do
        self.isAnswered, self.mistakes = false, 0
        if game.kpCount == byEar then game:ShowKp(0, true, "tips_listen") else game:ShowKp(0) end
        while not self.isAnswered do wait() end
    end
end

function Stickers:End()
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Sound("cheer")
    for _, place in ipairs(self.places) do
        self:Also(Motion.Hop, place, 40)
        wait(0.1)
    end
    wait(1)
    LevelSceneHelper.Complete()
end

-- ---------- The cards

-- The card that shows the character in question.
function Stickers:RightCard()
    local game = self.game
    local question = game.kpCount + 1
    return game.kpObjs[List.IndexOf(game.kpRandNums[question], game:GetRandomNum()[question] + 1)]
end

function Stickers:Miss()
    self.mistakes = self.mistakes + 1
    self:Sound("wrong")
    self:Figure(self.zorp, "shrug")
    if self.mistakes == helpAfter then self:Also(self.Glow, self) end
end
function Stickers:Glow()
    local card, question = self:RightCard(), self.game.kpCount
    while self.game.kpCount == question do
        Motion.Pulse(card, 0.1, 0.8)
        wait(0.4)
    end
end

-- ---------- The stickers

function Stickers:Fill(number)
    local picture = self.places[number]:Find("Picture")
    picture:GetComponent(Image).sprite = Load("pictures/" .. self.pictures[number], Sprite)
    picture:SetActive(true)
    return picture
end

function Stickers:Win(number)
    local card = self:RightCard()
    self:Figure(self.vom, "cheer")
    local picture = self:Fill(number)
    local start, home = card.position, self.places[number].position
    Motion.Over(0.8, function(part)
        local way = Motion.Ease(part)
        picture.position = start + (home - start) * way
        picture:SetLocalScale(Vec3(1, 1, 1) * (1 + 0.6 * math.sin(way * math.pi)))
    end)
    self:Sound("star_" .. (number - 1) % 5 + 1)
    Motion.Pulse(picture, 0.2)
end
