use "story"

-- All maths levels share this module. The text "lesson" of a level's own pack has a line for each of its scenes:
--
--   scene_2	有几只小鸭子？ count duck 3; duck 2
--
-- a sentence to begin with (or none), the task, and its rounds. A round without a question takes that of the round before.
-- `Games` says which template and class play a task.

-- ---------- The task of a scene

Games = {}  -- task → template

local function readTask()
    for line in Lines(ResourcesUtil.Load("lesson", TextAsset).text) do
        local scene, task = line:match("^(%S+)\t(.+)$")
        TheLesson.scenes = TheLesson.scenes + 1
        if scene == SceneName() then TheLesson.text = task end
    end
    local words = Split(TheLesson.text, " ")
    TheLesson.opening = not Games[words[1]] and table.remove(words, 1) or nil
    TheLesson.task = table.remove(words, 1)
    TheLesson.rounds = {}
    local question
    for _, text in ipairs(Split(table.concat(words, " "), ";")) do
        local round = Split(text, " ")
        if round[1]:find("[\x80-\xff]") then question = round[1]  -- names of things are plain letters
        elseif question then table.insert(round, 1, question) end
        List.Add(TheLesson.rounds, round)
    end
end

local Opening = class("Math.Opening", Component)
function Opening:OnWake()
    TheLesson = { scenes = 0 }
    readTask()
    ResourcesUtil.Load(Games[TheLesson.task], Template):Spawn(self.object)
end

-- ---------- What all games have in common

-- A story in rounds: a game has `Round(words)`, and calls `WinStar` for what the child has found, `stars` times in all. The
-- course's friend speaks from the lower left corner.
local Game = class("Math.Game", Story)

-- Each scene of a planet has its time of day.
local tints = { "morning", "noon", "evening", "noon", "night" }
local coins, friendFromEdge, sway, untilShown, timesPointed = 2, 114, 5, 3, 3

function Game:OnWake()
    self.scene = tonumber(SceneName():match("%d+"))
    self.rounds, self.hints, self.isAwake = TheLesson.rounds, {}, true
    self.stars = self:CountStars()
    self:ShowStars(self.stars)
    ShowPlanet(self.object, LevelSceneHelper.LevelId, tints[(self.scene - 1) % #tints + 1])
    self.object:FindBelow("Vom"):SetActive(false)
end
function Game:CountStars() return #self.rounds end

function Game:OnStart()
    LevelSceneHelper.ShowBottomTips(friendFromEdge - self.object:Size().x / 2)
    Story.OnStart(self)
    self.pictures = {}
    for _, button in ipairs(self.object:GetComponentsBelow(Button)) do
        local picture = button.object:Find("Picture")
        if picture then List.Add(self.pictures, { object = picture, lift = 0 }) end
    end
end

-- Nothing stands quite still.
function Game:OnFrame()
    self.isAwake = self.isAwake or Input.PointerWentDown()
    for i, picture in ipairs(self.pictures) do
        if picture.object:IsActiveInTree() then
            local lift = sway * math.sin(Now() * 2.4 + i * 1.7)
            picture.object.localPosition = picture.object.localPosition + Vec3(0, lift - picture.lift, 0)
            picture.lift = lift
        end
    end
end

function Game:SpeakNow(text)
    self.quietSince = Now()
    local clip = Load(text, AudioClip)
    LevelSceneHelper.PlayTipsAudioClip(self.voice, clip)
    return clip and clip:Length() + 0.2 or 0
end

function Game:Tell()
    wait(0.5)
    if TheLesson.opening then
        local length = self:Speak(TheLesson.opening)
        self.speaksUntil = Now() + length
    end
    for number, words in ipairs(self.rounds) do
        ShowTogether(words)
        self.early = {}  -- forgets touches from the round before
        self:Round(words, number)
        LevelSceneHelper.SetSceneProgress(#self.rounds, number)
    end
end

-- The first question waits until the friend has said what this is about. In the first scene the finger soon shows how to
-- play; after the first answer, children have time to think.
function Game:Ask()
    local request, left = self.request, (self.speaksUntil or 0) - Now()
    if not request then return end
    if left > 0 then
        self.speaksUntil, self.quietSince = nil, Now() + left
        self:Start(function()
            wait(left)
            if self.request == request and not request.answer then self:Ask() end
        end)
        return
    end
    if request.isQuiet and request.said == 0 then
        request.said, self.quietSince = 1, Now()
    else
        Story.Ask(self)
    end
    if self.scene ~= 1 or self.answered or request.isShown then return end
    request.isShown = true
    self:Start(function()
        wait(untilShown)
        if self.request == request and not request.answer then self:Point() end
    end)
end

-- If the child still doesn't know what to do after the finger has shown it, the friend does it. That counts as a mistake,
-- and doesn't happen again until the next touch, as the child may have gone.
function Game:Point()
    local request = self.request
    request.pointed = (request.pointed or 0) + 1
    if request.pointed > timesPointed and self.isAwake then
        self.isAwake = false
        LevelSceneHelper.SetWrong(self.scene, 0)
        return self:ShowHow()
    end
    Story.Point(self)
end
function Game:ShowHow()
    local request = self.request
    if not request or request.answer then return false end
    request.answer, request.goal = table.unpack(self:Help())
    return true
end

-- Only a wrong choice and a piece at a wrong goal are mistakes. Children also touch things that are already in their place,
-- that they count, or that they compare others with.
function Game:Miss(thing, goal)
    if not goal and not List.Contains(self.request.choices or {}, thing) then return self:Also(Motion.Hop, thing, 30) end
    LevelSceneHelper.SetWrong(self.scene, 0)
    Story.Miss(self, thing)
end

-- Brings a piece to where it belongs. If the child drags it away again, it comes back.
function Game:Bring(piece, place, seconds)
    local home = piece:Parent():ToLocal(place)
    piece:GetComponent("Story.Piece").home = Vec3(home.x, home.y, 0)
    self:Carry(piece, place, seconds)
end

-- Waits until the child has found the right one of the choices.
function Game:Choose(question, choices, right)
    self:Await({ question = question, things = { right }, choices = choices, fits = function(thing) return thing == right end })
    self:WinStar(right)
end

-- Lets things appear one after another, each a note higher.
function Game:Appear(things, pause)
    for i, thing in ipairs(things) do
        self:Also(Motion.Appear, thing)
        self:Sound("tap", 0.9 + 0.08 * i)
        wait(pause or 0.12)
    end
    wait(0.2)
end
-- Lets things appear from left to right. In the order of the text, the right one would come first.
function Game:AppearInRow(things, pause)
    local row = List.Copy(things)
    table.sort(row, function(one, other) return one.localPosition.x < other.localPosition.x end)
    self:Appear(row, pause)
end
function Game:Vanish(things)
    for _, thing in ipairs(things) do
        self:Start(function()
            local size = thing.localScale
            Motion.Grow(thing, 0.01, 0.25)
            thing:SetActive(false)
            thing:SetLocalScale(size)
        end)
    end
    wait(0.35)
end

-- Shows three numbers in a row, and waits for the right one.
function Game:ChooseNumber(question, number)
    local cards, right = self:The("Cards"):Children(), nil
    local first = number - math.random(0, math.min(number, #cards - 1))
    for i, card in ipairs(cards) do
        local each = first + i - 1
        Show(card, "#" .. each)
        self.hints[card.name] = "这是" .. Number(each) .. "。"
        if each == number then right = card end
    end
    self:Appear(cards, 0.08)
    self:Choose(question, cards, right)
    self:Say(Number(number) .. "！")
    self:Vanish(cards)
end

-- ---------- The end: coins, and on to the next scene

function Game:End()
    self:Sound("cheer")
    self:Figure(self.zorp, "cheer", 2)
    Spawn("level/PaperRain", self.object).localPosition = Vec3(0, 300, 0)
    wait(1.2)
    self:GoOn()
end
function Game:GoOn()
    local scene, isLast = self.scene, self.scene == TheLesson.scenes
    LevelSceneHelper.ShowGoldCollector(coins, 0, function()
        if isLast then LevelSceneHelper.Complete()
        elseif scene == 1 then LevelSceneHelper.LoadVideoAndScene("lesson.mp4", "scene_2")
        else LevelSceneHelper.LoadScene("scene_" .. scene + 1) end
    end, isLast)
end

-- The last answer completes the scene, and in the last scene the level. After that, skipped scenes are still paid.
function Game:WonAll()
    LevelSceneHelper.SetSceneProgress(#self.rounds, #self.rounds)
    if self.scene == TheLesson.scenes or MathLevelOverBehaviour.IsRecorded() then MathLevelOverBehaviour.Record(coins) end
end
