-- What the games of all lessons have in common: the child hears what to do, sees at once what its touch did, and is helped
-- while it waits.
--
--   local Shells = class("Games.Shells", Lesson.Game)
--   function Shells:Play()                                      -- a task, from the first to the last word
--       self:Choose("点一点贝壳！", self.shells:Children(), isRight)  -- comes back with the right one, once it was tapped
--       self:SayAll("太棒了！")
--   end

-- The text "lesson.tsv" of the level's own pack: a line "name<tab>value" each. Lists have blanks between their items.
local function readLesson(folder)
    local lesson = {}
    for name, value in FileUtil.LoadFile(folder .. "lesson.tsv"):gmatch("(%w+)\t([^\n]*)") do lesson[name] = value end
    lesson.folder = folder
    return lesson
end
function Items(text)
    local items = {}
    for item in (text or ""):gmatch("%S+") do items[#items + 1] = item end
    return items
end

-- ---------- The scene of a module: it brings the game that the level asks for

local Opening = class("Lesson.Opening", Component)
Opening.module = ""  -- Recognize, Study or Practise

local folders = { Recognize = "GetRecognizePath", Study = "GetStudyPath", Practise = "GetPractisePath" }

function Opening:OnWake()
    TheLesson = readLesson(LevelSceneHelper[folders[self.module]]())
    TheLesson.Complete = LevelSceneHelper["Complete" .. self.module]
    ResourcesUtil.Load(TheLesson.game, Template):Spawn(self.object)
end

-- ---------- Movement

-- Calls `change` with 0 to 1, ever more slowly.
function Glide(seconds, change)
    local start = Now()
    repeat
        local part = math.min((Now() - start) / seconds, 1)
        change(1 - (1 - part) ^ 3)
        if part < 1 then wait() end
    until part == 1
end
function FlyTo(object, place, seconds)
    local from = object.position
    Glide(seconds, function(part) object.position = from + (place - from) * part end)
end
function ScaleTo(object, size, seconds)
    local from = object.localScale.x
    Glide(seconds, function(part) object.localScale = Vec3(1, 1, 1) * (from + (size - from) * part) end)
end
-- Up and down again.
function Hop(object, height, seconds)
    local home = object.anchoredPosition
    Glide(seconds or 0.4, function(part) object.anchoredPosition = home + Vec2(0, math.sin(part * math.pi) * (height or 40)) end)
end
function ShakeHead(object)
    Glide(0.6, function(part) object.localAngles = Vec3(0, 0, 11 * math.sin(part * 4 * math.pi) * (1 - part)) end)
    object.localAngles = Vec3()
end
-- Things that carry a character are called by it.
function SetText(object, text)
    object:GetComponentBelow(Text).text = text
    object.name = text
end
function TextOf(object) return object:GetComponentBelow(Text).text end
function SetPicture(object, name) object:GetComponent(Image).sprite = Load(name, Sprite) end

-- ---------- The game

local Game = class("Lesson.Game", Component)
Game.stars = 3  -- to be won

local patience = 7      -- seconds until the question is asked again
local mostHints = 3     -- then the finger shows the way
local missesToGlow = 2  -- then a ring lies around the right one

function Game:OnWake()
    self.character = TheLesson.character
    self.frame = Spawn("lessons/Frame", self.object)
    self.vom, self.zorp = self.frame:Find("Vom"), self.frame:Find("Zorp")
    self.finger, self.ring = self.frame:Find("Finger"), self.frame:Find("Ring")
    self.voice, self.effects = self.vom:GetComponent(AudioSource), self.frame:Find("Effects"):GetComponent(AudioSource)
    self.starRow = self.frame:Find("Stars")
    for _ = 2, self.stars do Clone(self.starRow:Child(0), self.starRow) end
    self.won, self.quietSince, self.heard = 0, Now(), {}
    self:Listen(self.vom, function() self:AskAgain() end)
    self:Listen(self.zorp, function() self:Giggle() end)
end

function Game:OnStart()
    self:Start(function()
        self:Play()
        self:Finish()
    end)
end

-- The helpers stay with what they point at.
function Game:OnFrame()
    for _, helper in ipairs { self.finger, self.ring } do
        if helper:IsActive() then
            if Exists(self.target) and self.target:IsActiveInTree() then helper.position = self.target.position
            else helper:SetActive(false) end
        end
    end
    self.ring.localScale = Vec3(1, 1, 1) * (1 + 0.08 * math.sin(Now() * 6))
end

function Game:Listen(object, action) object:GetComponent(Button).onClick:Add(action, self) end

-- ---------- Voices and sounds

function Game:Say(text)
    self.voice:Play(Load(text, AudioClip))  -- what has no recording is read aloud
    self:Act(self.vom, "talk")
end
function Game:SayAll(text)
    self:Say(text)
    repeat wait() until not self.voice:IsPlaying()
end
function Game:Sound(name) self.effects:Play(Load("sounds/" .. name, AudioClip)) end
function Game:Act(figure, movement) figure:Find("Figure"):GetComponent(ArmatureView):Play(movement, 1) end

function Game:Giggle()
    self:Act(self.zorp, "cheer")
    self:Sound("tap")
    self:Start(function() Hop(self.zorp) end)
end

-- ---------- Questions

function Game:AskAgain()
    self.quietSince = Now()
    if self.question then self:Say(self.question) end
end

-- Comes back with the first of these objects that is tapped. Whoever waits too long hears the question again; at last the
-- finger shows what `hint()` gives.
function Game:NextTap(objects, hint)
    for _, object in ipairs(objects) do
        if not List.Contains(self.heard, object) then
            List.Add(self.heard, object)
            self:Listen(object, function() self.tapped = object end)
        end
    end
    local hints = 0
    self.tapped = nil
    while not (self.tapped and List.Contains(objects, self.tapped)) do
        wait()
        if self.voice:IsPlaying() then self.quietSince = Now() end
        if Now() - self.quietSince > patience then
            hints = hints + 1
            self.quietSince = Now()
            if hints < mostHints then self:AskAgain() else self:PointAt(self.finger, hint()) end
        end
    end
    self.finger:SetActive(false)
    self.quietSince = Now()
    return self.tapped
end

function Game:PointAt(helper, object)
    self.target = object
    helper:SetActive(object ~= nil)
end

-- Asks until the right one is tapped, and comes back with it. `onWrong(object)` may make more of a mistake.
function Game:Choose(question, objects, isRight, onWrong)
    local function rightOne()
        for _, object in ipairs(objects) do
            if object:IsActiveInTree() and isRight(object) then return object end
        end
    end
    self.question = question
    self:AskAgain()
    for misses = 1, math.huge do
        local tapped = self:NextTap(objects, rightOne)
        if isRight(tapped) then
            self.question = nil
            self.ring:SetActive(false)
            return tapped
        end
        self:Wrong(tapped, onWrong)
        if misses >= missesToGlow then self:PointAt(self.ring, rightOne()) end
    end
end

-- ---------- Right and wrong

function Game:Wrong(object, onWrong)
    self:Sound("wrong")
    self:Act(self.zorp, "sad")
    self:Start(function()
        if onWrong then onWrong(object) else ShakeHead(object) end
        if not self.voice:IsPlaying() then self:AskAgain() end
    end)
end

function Game:Right(object)
    self:Sound("right")
    self:Act(self.vom, "cheer")
    self:Start(function() Hop(object) end)
    self:Burst(object.position)
end

-- Five small stars fly apart.
function Game:Burst(place)
    for i = 1, 5 do
        local piece = Clone(self.frame:Find("Piece"), self.frame)
        piece:SetActive(true)
        piece.position = place
        local from, angle = piece.localPosition, i * 1.257 + 0.3
        self:Start(function()
            Glide(0.6, function(part)
                piece.localPosition = from + Vec3(math.cos(angle), math.sin(angle), 0) * (150 * part)
                piece:GetComponent(Image).color = Color(1, 1, 1, 1 - part)
            end)
            Destroy(piece)
        end)
    end
end

-- A star flies from there into the row.
function Game:WinStar(place)
    local home = self.starRow:Child(self.won)
    self.won = self.won + 1
    local star = Clone(self.frame:Find("Piece"), self.frame)
    star:SetActive(true)
    star.position = place
    self:Start(function()
        self:Start(function() ScaleTo(star, 1.6, 0.3) end)
        FlyTo(star, home.position, 0.6)
        Destroy(star)
        home:GetComponent(Image).color = Color(1, 1, 1)
        ScaleTo(home, 1.3, 0.15)
        ScaleTo(home, 1, 0.15)
    end)
end

function Game:Finish()
    self:Act(self.vom, "cheer")
    self:Act(self.zorp, "cheer")
    self:Sound("cheer")
    self:SayAll("太棒了！")
    TheLesson.Complete()
end
