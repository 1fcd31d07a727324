use "story"

-- All Pinyin levels share this module. The text "lesson" of a level's own pack has a line "name<tab>value" each:
--   items   what is learned: "b p m f"; where it sounds otherwise than it reads, "yi:yī"
--   older   what was learned before, to mix in
--   friend  the picture of who waits at the end, and its name: "princess 公主"
local games = { scene_1 = "clouds", scene_2 = "river", scene_3 = "door" }

local sounds = {}
local function items(text)
    local list = {}
    for item in (text or ""):gmatch("%S+") do
        local name, sound = item:match("^(.-):(.+)$")
        name = name or item
        sounds[name] = sound or name
        list[#list + 1] = name
    end
    return list
end

local Opening = class("Pinyin.Opening", Component)
function Opening:OnWake()
    TheLesson = {}
    for name, value in ResourcesUtil.Load("lesson", TextAsset).text:gmatch("([^\t\n]+)\t([^\n]*)") do TheLesson[name] = value end
    ResourcesUtil.Load(games[SceneName()], Template):Spawn(self.object)
end

-- ---------- What the games have in common

-- A story in rounds. In each one a letter is asked for by its sound; `self:Choices(n)` mixes it with others. A game that goes well
-- gives one of the level's three stars.
local Game = class("Pinyin.Game", Story)
Game.rounds = 4

local forgiven = 3  -- mistakes

function Game:OnWake()
    self.items, self.older, self.hints = items(TheLesson.items), items(TheLesson.older), {}
    for name, sound in pairs(sounds) do self.hints[name] = "这是" .. sound .. "。" end
    self.friendPicture, self.friendName = TheLesson.friend:match("^(%S+) (.+)$")
    self.mistakes = 0
    self:ShowStars(self.rounds)
    self.number = tonumber(SceneName():match("%d+"))
    self.first = self.number
end

-- Each of the level's letters has its turn.
function Game:ItemOf(round) return self.items[(self.first + round) % #self.items + 1] end
function Game:SoundOf(item) return sounds[item] end

function Game:Choices(item, count)
    local others = {}
    for _, list in ipairs { self.items, self.older } do
        for _, other in ipairs(List.Shuffle(List.Copy(list))) do
            if other ~= item and not List.Contains(others, other) then List.Add(others, other) end
        end
    end
    local mixed = { item }
    while #mixed < count and others[#mixed] do mixed[#mixed + 1] = others[#mixed] end
    return List.Shuffle(mixed)
end

-- A thing that carries a letter is called by it.
function Game:Label(thing, item)
    thing.name = item
    local letter = thing:FindBelow("Letter")
    letter:GetComponent(Image).sprite = Load("letters/letter_" .. item, Sprite)
    local size = #item == 1 and item:match("[aoeurnmszcxw]") and 1.35 or #item > 2 and item:match("[gjpqy]") and 0.84 or 1.05  -- tails need room
    letter:SetLocalScale(Vec3(1, 1, 1) * size)
end
function Game:Named(things, name)
    local found = {}
    for _, thing in ipairs(things) do
        if thing.name == name and thing:IsActive() then found[#found + 1] = thing end
    end
    return found
end

function Game:Miss(thing)
    self.mistakes = self.mistakes + 1
    Story.Miss(self, thing)
end

function Game:End()
    if self.number == 1 then LevelManager.Star = 0 end
    if self.mistakes <= forgiven then LevelManager.Star = LevelManager.Star + 1 end
    local level = LevelManager.getInstance()
    if self.number < 3 then
        local next = "scene_" .. self.number + 1
        return level:LoadVideoScene(next .. ".mp4", next)
    end
    LevelManager.Star = math.max(LevelManager.Star, 1)
    level:CompleteLevel("end.mp4")
end
