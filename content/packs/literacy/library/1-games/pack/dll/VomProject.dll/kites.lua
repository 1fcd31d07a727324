-- Kites with words fly over the beach. The child ties its string to the one whose word has the character.
local Kites = class("Games.Kites", Lesson.WordGame)

local gap, most, away = 262, 3, 420
local hand, tail = Vec3(36, -4, 0), Vec3(0, -150, 0)  -- where the child holds the string, and where it hangs on a kite

function Kites:OnWake()
    Lesson.WordGame.OnWake(self)
    self.kites, self.reel, self.string = Copies(self:The("Kites"), most), self:The("Reel"), self:The("String")
    self.home, self.hand = self.reel.localPosition, self:The("Child").localPosition + hand
    self:Show(self.reel, self.character)
end

function Kites:OnFrame()
    for i, kite in ipairs(self.kites) do kite.localAngles = Vec3(0, 0, 4 * math.sin(Now() * 1.3 + i * 2)) end
    Stretch(self.string, self.hand, self.reel.localPosition)
end

function Kites:Tell()
    for round, word in ipairs(self.words) do
        for i, each in ipairs(self:Among(word, most)) do
            local kite = self.kites[i]
            kite.name, kite.localPosition = each, Vec3((i - (most + 1) / 2) * gap, i % 2 * -30, 0)
            self:ShowWord(kite, each)
            self:Also(Motion.Appear, kite)
        end
        local question = (round == 1 and "放风筝啦！|" or "") .. "哪只风筝上有" .. self.called .. "？把线系上去！"
        local _, kite = self:AwaitDrop(question, { self.reel }, self.kites, function(_, kite) return kite.name == word end)
        self:WinStar(kite)
        self:Also(self.Carry, self, self.reel, kite.position + tail * self:Unit(), 0.25)
        self:Say(word .. "！")
        self:Sound("whoosh")
        self:Also(Motion.GoBy, self.reel, Vec3(0, away, 0), 1)
        Motion.GoBy(kite, Vec3(0, away, 0), 1)
        self.reel.localPosition = self.home
    end
end

-- A wrong kite says its word, and shakes.
function Kites:Miss(thing, kite)
    self.hints[thing.name] = kite and "这是" .. Quoted(kite.name) .. "。" or ""
    Lesson.WordGame.Miss(self, thing)
    if kite then self:Also(Motion.Shake, kite) end
end
