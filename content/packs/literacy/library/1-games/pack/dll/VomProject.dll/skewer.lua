-- Sweet berries carry the characters of a word. They go on a stick as Vom says them, and Zorp may eat them; wrong ones he eats at once.
local Skewer = class("Games.Skewer", Lesson.WordGame)

local gap, onStick, most = 134, 116, 4

function Skewer:OnWake()
    Lesson.WordGame.OnWake(self)
    self.card, self.stick, self.berries = self:The("WordCard"), self:The("Stick"), Copies(self:The("Berries"), most)
end

function Skewer:Tell()
    for number, word in ipairs(self.words) do
        local parts = CharactersOf(word)
        self:ShowWord(self.card, word)
        self:Also(Motion.Appear, self.card)
        self:Offer(parts)
        self:Say((number == 1 and "糖葫芦上有字！" or "") .. word .. "！")
        for i, part in ipairs(parts) do
            local berry = self:AwaitSign((i == 1 and "先串" or "再串") .. self:NameOf(part) .. "字！", self.berries, part)
            berry.name = "Taken"
            self:Carry(berry, self.stick.position + Vec3((i - (#parts + 1) / 2) * onStick * self:Unit(), 0, 0), 0.4, 60)
        end
        self:WinStar(self.stick)
        self:Say(word .. "！")
        self:Feed()
    end
end

function Skewer:Offer(parts)
    while self.eats do wait() end
    local signs = List.Copy(parts)
    for _, other in ipairs(self:Mix(self.character, 2 * most)) do
        if #signs < most and not List.Contains(signs, other) then List.Add(signs, other) end
    end
    List.Shuffle(signs)
    for i, berry in ipairs(self.berries) do
        berry.localPosition = self:HomeOf(berry)
        self:Show(berry, signs[i])
        self:Also(Motion.Appear, berry)
    end
end
function Skewer:HomeOf(berry) return Vec3((List.IndexOf(self.berries, berry) - (most + 1) / 2) * gap, 0, 0) end

-- Zorp gets what is on the stick.
function Skewer:Feed()
    for _, berry in ipairs(self.berries) do
        if berry.name == "Taken" then self:Eat(berry) else berry:SetActive(false) end
    end
    self:Figure(self.zorp, "cheer")
    self:Say("糖葫芦真甜！")
end
function Skewer:Eat(berry)
    self:Carry(berry, self.zorp.position, 0.35, 60)
    self:Sound("puff", 1.3)
    self:Also(Motion.Pulse, self.zorp)
    berry:SetActive(false)
end

function Skewer:Answer(thing)
    if thing.name ~= "Taken" then return Lesson.WordGame.Answer(self, thing) end
    self:Also(Motion.Hop, thing, 20)
    return true
end

function Skewer:Miss(berry)
    Lesson.WordGame.Miss(self, berry)
    if not List.Contains(self.berries, berry) or self.eats then return end
    self.eats = true
    self:Also(function()
        self:Eat(berry)
        wait(0.6)
        self.eats, berry.localPosition = false, self:HomeOf(berry)
        Motion.Appear(berry)
    end)
end
