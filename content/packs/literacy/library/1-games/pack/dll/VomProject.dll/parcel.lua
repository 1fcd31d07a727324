-- A parcel that is shaken says what is in it. With the right label it opens; a wrong one peels itself off.
local Parcel = class("Games.Parcel", Lesson.WordGame)

local labelGap, shaking, squeaky = 190, 1300, 1.25

function Parcel:OnWake()
    Lesson.WordGame.OnWake(self)
    self.parcel, self.card, self.labels = self:The("Parcel"), self:The("WordCard"), Copies(self:The("Labels"), 3)
    for i, label in ipairs(self.labels) do label.localPosition = Vec3((i - 2) * labelGap, 0, 0) end
end

function Parcel:Tell()
    for round, word in ipairs(self.words) do
        self:Also(Motion.Appear, self.parcel)
        local way = 0
        self:AwaitWork((round == 1 and "包裹来啦！|" or "") .. "摇一摇，听听里面是什么？", self.parcel, function(more)
            way = way + more
            self.parcel.localAngles = Vec3(0, 0, 9 * math.sin(way / 60))
            return way / shaking
        end)
        self.parcel.localAngles = Vec3()
        self:SayFromInside(word .. "！" .. word .. "！")
        self:Deal(self.labels, self.character)
        local label = self:AwaitDrop(Quoted(word) .. "的" .. self.called .. "，贴上去！", self.labels, { self.parcel },
            function(piece) return piece.name == self.character end)
        for _, each in ipairs(self.labels) do each:SetActive(false) end
        label.localPosition = label:GetComponent("Story.Piece").home
        self:Open(word)
    end
end

function Parcel:SayFromInside(text)
    self.voice.pitch = squeaky
    self:Also(Motion.Shake, self.parcel, 5)
    self:Say(text)
    self.voice.pitch = 1
end

function Parcel:Open(word)
    self.parcel:SetActive(false)
    self:Burst(self.parcel)
    self:ShowWord(self.card, word)
    self:Also(Motion.Appear, self.card)
    self:WinStar(self.card)
    self:Say(word .. "！")
    wait(0.5)
    self.card:SetActive(false)
end

function Parcel:Refuse(label)
    Motion.Shake(label, 20, 0.5)
    self:Sound("paper")
    Motion.GoBy(label, Vec3(0, -140, 0), 0.3)
end
