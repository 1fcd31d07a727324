-- Some balloons carry the character of the lesson. Each of them that is popped sets a sun free; with the last sun the
-- next scene opens.
local Game = class("Practise.Game", Component)
Game.character = ""
Game.balloons = SceneObject  -- all of them are its children
Game.suns = SceneObject      -- as many as are to be found
Game.vom = ArmatureView
Game.voice = AudioSource
Game.effects = AudioSource
Game.nextScene = ""

local patience = 8  -- seconds until the question is asked again

function Game:OnStart()
    self.found = 0
    for _, object in ipairs(self.balloons:Children()) do
        object:GetComponent(Practise.Balloon).game = self
    end
    self:Start(function() self:AskAgainAndAgain() end)
end

function Game:Say(text)
    self.quietSince = Now()
    self.voice:Play(Load(text, AudioClip))  -- what has no recording is read aloud
    self.vom:Play("talk", 1)
end

function Game:Ask() self:Say("请点一点" .. self.character .. "！") end

function Game:AskAgainAndAgain()
    while self.found < self.suns:ChildCount() do
        self:Ask()
        repeat wait(0.5) until Now() - self.quietSince > patience
    end
end

-- A balloon asks whether it may pop.
function Game:IsRight(balloon)
    if balloon.character == self.character then return true end
    self:Say("这是" .. balloon.character .. "。我们找" .. self.character .. "！")
    return false
end

function Game:TakeSun(from)
    self.found = self.found + 1
    local place = self.suns:Child(self.found - 1)
    self:Start(function() self:Fly(place, from) end)
    if self.found == self.suns:ChildCount() then
        self:Start(function() self:Finish() end)
    else
        self:Say(self.character .. "！")
    end
end

function Game:Fly(sun, from)
    local home = sun.position
    sun:GetComponent(Image).color = Color("#FFFFFF")
    for part = 0, 1, 0.04 do
        local eased = 1 - (1 - part) ^ 3
        sun.position = from + (home - from) * eased
        wait()
    end
    sun.position = home
end

function Game:Finish()
    self:Say("太棒了！")
    self.vom:Play("cheer")
    wait(1.8)
    if LevelSceneHelper.LevelId > 0 then LevelSceneHelper.CompletePractise() else LoadScene(self.nextScene) end
end
