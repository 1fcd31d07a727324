-- Each frog sings its own tone when it is tapped. Then the frogs sing a tune, and the child repeats it by heart.
use "story"

local Choir = class("Choir", Story)

local tones = { Frog1 = 1, Frog2 = 1.26, Frog3 = 1.5 }
local songs = { { 1, 2 }, { 1, 2, 3 }, { 3, 2, 1 } }

function Choir:OnWake() self:ChangePlaces(self:All("Frogs")) end

function Choir:Tell()
    self.frogs = self:All("Frogs")
    local silent = List.Copy(self.frogs)
    local question = "小青蛙张开口，呱呱呱！|点一点，听他们唱歌！"
    while #silent > 0 do
        List.Remove(silent, (self:AwaitTap(question, silent)))
        question = "真好听！|还有谁没唱？"
    end
    wait(0.5)
    for number, song in ipairs(songs) do self:SingTogether(song, number) end
    self:WonAll()
    self:Say("我们都用口唱歌！")
end

function Choir:SingTogether(song, number)
    self:Say(number == 1 and "先听一听！" or "再听一听！")
    for _, frog in ipairs(song) do
        self:Sing(self.frogs[frog])
        wait(0.55)
    end
    for i, frog in ipairs(song) do
        self:AwaitTap(i == 1 and "现在你来唱！" or "下一个是谁？", { self.frogs[frog] })
    end
    wait(0.5)
    self:Sound("cheer")
    self:Figure(self.vom, "cheer")
    wait(1)
end

-- A right answer sounds like the frog itself.
function Choir:Succeed(frog) self:Sing(frog) end

function Choir:Sing(frog)
    self:Sound("coin", tones[frog.name])
    self:Also(Motion.Hop, frog, 34, 0.35)
    self:Start(function()
        frog:Find("Open"):SetActive(true)
        wait(0.45)
        frog:Find("Open"):SetActive(false)
    end)
end
