-- Somebody lives behind each door, and says who it is when the child knocks. The sign is hung where its character is heard.
local Knock = class("Games.Knock", Lesson.WordGame)

local gap, most, ajar = 250, 3, 0.1
local colors = { "#FF9A7D", "#FFCB3D", "#8FD3F4" }

function Knock:OnWake()
    Lesson.WordGame.OnWake(self)
    self.doors, self.plate = Copies(self:The("Doors"), most), self:The("Plate")
    for i, door in ipairs(self.doors) do
        door.localPosition = Vec3((i - (most + 1) / 2) * gap, 0, 0)
        door:Find("Leaf"):GetComponent(RoundedBox).color = Color(colors[i])
    end
    self:Show(self.plate, self.character)
end

function Knock:Tell()
    for round, word in ipairs(self.words) do
        self.knockedAt = nil  -- others live there now
        for i, each in ipairs(self:Among(word, most)) do
            self.doors[i].name = each
            self:ShowWord(self.doors[i], each)
        end
        local question = (round == 1 and "敲敲门，听听是谁！|" or "") .. "谁的名字里有" .. self.called .. "？把牌子挂上去！"
        local _, door = self:AwaitDrop(question, { self.plate }, self.doors, function(_, door) return door.name == word end)
        self:WinStar(door)
        self:Also(Motion.Go, self.plate, self.plate:GetComponent("Story.Piece").home, 0.4)
        self:Turn(door, ajar)
        self:Say("我是" .. Quoted(word) .. "！")
        wait(0.8)
        self:Turn(door, 1)
    end
end

function Knock:Turn(door, width)
    local leaf = door:Find("Leaf")
    local start = leaf.localScale.x
    Motion.Over(0.35, function(part) leaf:SetLocalScale(Vec3(start + (width - start) * Motion.Ease(part), 1, 1)) end)
end

-- The first knock asks who is there; another one at the same door hangs up the sign. A child who keeps knocking hears the
-- name first, and makes no mistake.
function Knock:Touch(door)
    if not List.Contains(self.doors, door) or not self:IsListening() then return Lesson.WordGame.Touch(self, door) end
    local knocksOn = EventSystem.Current():IsSecondTap() and (self.voice:IsPlaying() or not self.request.belongs(self.plate, door))
    if self.knockedAt == door and not knocksOn then return Lesson.WordGame.Touch(self, door) end
    self:Sound("wood", 0.8)
    self:Also(Motion.Shake, door, 3)
    if self.knockedAt ~= door then self:Speak("我是" .. Quoted(door.name) .. "！") end
    self.knockedAt = door
end

-- A wrong door opens a crack, and the voice says again who lives there.
function Knock:Miss(thing, door)
    self.hints[thing.name] = door and "我是" .. Quoted(door.name) .. "。" or ""
    Lesson.WordGame.Miss(self, thing)
    if not door then return end
    self:Also(function()
        self:Turn(door, 0.75)
        wait(0.6)
        self:Turn(door, 1)
    end)
end
