use "story"

-- All maths levels share this module. The text "lesson" of a level's own pack has a line for each of its scenes:
--
--   scene_2	有几只小鸭子？ count duck 3; duck 2
--
-- a sentence with which it begins (or none), the task, and its rounds. `Games` says which template and class play a task.

-- ---------- Things
--
-- A thing is named like its picture, and may say more about itself:
--   duck*3     three of them            duck@1.5   larger         circle:r   red, blue, yellow, green, violet or orange
--   duck<      looks the other way      duck^90    turned         duck!      only its shadow         #3   the number itself

local colors = { r = "#FF7A59", b = "#5BA0FF", y = "#FFCB3D", g = "#66C987", v = "#A98BF0", o = "#FFB35C" }
local names = {}  -- picture → { its name, its measure word }

local function lines(text) return text:gmatch("[^\r\n]+") end
local function readNames()
    for line in lines(ResourcesUtil.Load("things", TextAsset).text) do
        local picture, name, measure = line:match("^(%S+)\t(%S+)\t(%S+)")
        if picture then names[picture] = { name = name, measure = measure } end
    end
end

function NameOf(spec) return (names[spec:match("^[%w_]+")] or { name = "" }).name end
function MeasureOf(spec) return (names[spec:match("^[%w_]+")] or { measure = "个" }).measure end

-- 2 before a measure word is another one than in a row of numbers.
local digits = { "一", "二", "三", "四", "五", "六", "七", "八", "九" }
function Number(number)
    if number < 10 then return digits[number] or "零" end
    return (number >= 20 and digits[number // 10] or "") .. "十" .. (digits[number % 10] or "")
end
function Amount(number, spec) return (number == 2 and "两" or Number(number)) .. MeasureOf(spec) .. NameOf(spec) end

local function pictureOf(name)
    return Load("MathSprites/shapes/" .. name, Sprite) or Load("pictures/" .. name, Sprite)
end

-- Where several of one kind stand, in parts of the area.
local function placesOf(count)
    local columns = count <= 3 and count or count == 4 and 2 or count <= 6 and 3 or count <= 8 and 4 or 5
    local rows, places = math.ceil(count / columns), {}
    for i = 0, count - 1 do
        local row = i // columns
        local inRow = math.min(columns, count - row * columns)
        places[i + 1] = Vec2((i % columns - (inRow - 1) / 2) / columns, ((rows - 1) / 2 - row) / math.max(rows, columns * 0.6))
    end
    return places, 1 / math.max(columns, rows)
end

-- Shows a thing on an object made from the template "Thing". Where there are several of it, each gets a name of its own.
function Show(thing, spec, name)
    thing.name = name or spec
    local picture, text = thing:Find("Picture"), thing:Find("Text")
    text:SetActive(spec:sub(1, 1) == "#")
    picture:SetActive(spec:sub(1, 1) ~= "#")
    if spec:sub(1, 1) == "#" then
        text:GetComponent(Text).text = spec:sub(2)
        return
    end
    local count = tonumber(spec:match("%*(%d+)")) or 1
    local size, turn = tonumber(spec:match("@([%d.]+)")) or 1, tonumber(spec:match("%^(%d+)")) or 0
    local color = colors[spec:match(":(%a)") or ""] or "#FFFFFF"
    local sprite = pictureOf(spec:match("^[%w_]+"))
    local places, part = placesOf(count)
    part = part * picture:Size().x / picture:Child(0):Size().x
    for i, each in ipairs(Copies(picture, count)) do
        each:SetActive(i <= count)
        if i <= count then
            local image = each:GetComponent(Image)
            image.sprite, image.color = sprite, Color(spec:find("!", 1, true) and "#34315A60" or color)
            each.localPosition = Vec3(places[i].x * picture:Size().x, places[i].y * picture:Size().y, 0)
            each.localAngles = Vec3(0, 0, turn)
            each:SetLocalScale(Vec3(spec:find("<", 1, true) and -size or size, size, 1) * part)
        end
    end
end

-- As many copies of the first child as are wanted, itself included. They are made in `OnWake`: what is there when the game starts
-- answers touches.
function Copies(parent, count)
    while parent:ChildCount() < count do Clone(parent:Child(0), parent) end
    return parent:Children()
end
function Split(text, mark)
    local parts = {}
    for part in text:gmatch("[^" .. mark .. "]+") do parts[#parts + 1] = part end
    return parts
end

-- ---------- The task of a scene

Games = {}  -- task → template

local function readTask()
    for line in lines(ResourcesUtil.Load("lesson", TextAsset).text) do
        local scene, task = line:match("^(%S+)\t(.+)$")
        TheLesson.scenes = TheLesson.scenes + 1
        if scene == SceneName() then TheLesson.text = task end
    end
    local words = Split(TheLesson.text, " ")
    TheLesson.opening = not Games[words[1]] and table.remove(words, 1) or nil
    TheLesson.task = table.remove(words, 1)
    TheLesson.rounds = {}
    for _, round in ipairs(Split(table.concat(words, " "), ";")) do List.Add(TheLesson.rounds, Split(round, " ")) end
end

local Opening = class("Math.Opening", Component)
function Opening:OnWake()
    TheLesson = { scenes = 0 }
    readNames()
    readTask()
    ResourcesUtil.Load(Games[TheLesson.task], Template):Spawn(self.object)
end

-- ---------- What all games have in common

-- A story in rounds: a game has `Round(words)`, and calls `WinStar` for what the child has found, `stars` times in all. The
-- course's friend speaks from the lower left corner.
local Game = class("Math.Game", Story)

local tints = { "morning", "noon", "evening", "noon", "night" }
local coins, friendFromEdge, untilShown = 2, 114, 3

function Game:OnWake()
    self.scene = tonumber(SceneName():match("%d+"))
    self.rounds, self.hints = TheLesson.rounds, {}
    self.stars = self:CountStars()
    self.starRow, self.won = Copies(Spawn("story/Stars", self.object), self.stars), 0
    self.object:FindBelow("Place"):GetComponent(Place).tint = tints[(self.scene - 1) % #tints + 1]
    self.object:FindBelow("Vom"):SetActive(false)
end
function Game:CountStars() return #self.rounds end

function Game:OnStart()
    LevelSceneHelper.ShowBottomTips(friendFromEdge - self.object:Size().x / 2)
    Story.OnStart(self)
end

function Game:Speak(text)
    self.quietSince = Now()
    local clip = Load(text, AudioClip)
    LevelSceneHelper.PlayTipsAudioClip(self.voice, clip)
    return clip and clip:Length() + 0.2 or 0
end

function Game:Tell()
    wait(0.8)
    if TheLesson.opening then self:Say(TheLesson.opening) end
    for number, words in ipairs(self.rounds) do
        self:Round(words, number)
        LevelSceneHelper.SetSceneProgress(#self.rounds, number)
    end
end

-- In the first scene the friend explains, and the finger helps soon.
function Game:Ask()
    local request = self.request
    if request and request.isQuiet and request.said == 0 then
        request.said, self.quietSince = 1, Now()
    else
        Story.Ask(self)
    end
    if self.scene ~= 1 or not request or request.isShown then return end
    request.isShown = true
    self:Start(function()
        wait(untilShown)
        if self.request == request and not request.answer then self:Point(request.things[1]) end
    end)
end

function Game:Miss(thing)
    LevelSceneHelper.SetWrong(self.scene, 0)
    Story.Miss(self, thing)
    local piece = thing:GetComponent("Story.Piece")
    if piece and piece.home then self:Start(function() Motion.Go(thing, piece.home, 0.4) end) end
end

function Game:WinStar(thing)
    self.won = self.won + 1
    local home, star = self.starRow[self.won], Spawn("story/Star", self.object)
    if not home then return end
    local start = thing.position
    self:Start(function()
        Motion.Over(0.6, function(part)
            star.position = start + (home.position - start) * Motion.Ease(part)
            star:SetLocalScale(Vec3(1, 1, 1) * (1 + 0.8 * math.sin(part * math.pi)))
        end)
        Destroy(star)
        home:GetComponent(Image).color = Color("#FFFFFF")
        Motion.Pulse(home, 0.3)
    end)
end

-- Things come out of nothing one after another, each a note higher.
function Game:Appear(things, pause)
    for i, thing in ipairs(things) do
        self:Also(Motion.Appear, thing)
        self:Sound("tap", 0.9 + 0.08 * i)
        wait(pause or 0.12)
    end
    wait(0.2)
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

-- Three numbers, one of them right.
function Game:ChooseNumber(question, number)
    local others = {}
    for other = math.max(0, number - 2), number + 2 do
        if other ~= number then List.Add(others, other) end
    end
    List.Shuffle(others)
    local cards, right = self:The("Cards"):Children(), nil
    local numbers = { number, others[1], others[2] }
    table.sort(numbers)
    for i, card in ipairs(cards) do
        Show(card, "#" .. numbers[i])
        self.hints[card.name] = "这是" .. Number(numbers[i]) .. "。"
        if numbers[i] == number then right = card end
    end
    self:Appear(cards, 0.08)
    self:AwaitTap(question, { right })
    self:WinStar(right)
    self:Say(Number(number) .. "！")
    self:Vanish(cards)
end

-- ---------- The end: coins, and on to the next scene

function Game:End()
    self:Sound("cheer")
    self:Figure(self.zorp, "cheer", 2)
    Spawn("level/PaperRain", self.object).localPosition = Vec3(0, 300, 0)
    wait(1.2)
    local scene, isLast = self.scene, self.scene == TheLesson.scenes
    LevelSceneHelper.ShowGoldCollector(coins, 0, function()
        if isLast then LevelSceneHelper.Complete()
        elseif scene == 1 then LevelSceneHelper.LoadVideoAndScene("lesson.mp4", "scene_2")
        else LevelSceneHelper.LoadScene("scene_" .. scene + 1) end
    end, isLast)
end
