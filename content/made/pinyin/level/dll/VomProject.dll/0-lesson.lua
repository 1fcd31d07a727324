use "lesson"

-- All Pinyin levels share this module. The text "lesson" of a level's own pack has
--   scene_1, scene_2, scene_3   its games
--   items                       what is learned, and how it sounds: "b:bō p:pō"
--   older                       what was learned before, to mix in
--   friend                      the picture of who waits at the end, and its name: "princess 公主"

local sounds = {}
local function letters(text)
    local list = {}
    for _, item in ipairs(Items(text)) do
        local name, sound = item:match("^(.+):(.+)$")
        sounds[name] = sound
        list[#list + 1] = name
    end
    return list
end

local Opening = class("Pinyin.Opening", Component)
function Opening:OnWake()
    ReadLesson(ResourcesUtil.Load("lesson", TextAsset).text)
    ResourcesUtil.Load(TheLesson[SceneName()], Template):Spawn(self.object)
end

-- In each round a letter is asked for by its sound. A game that goes well gives one of the level's three stars.
local Game = class("Lesson.Game", Lesson.AnyGame)
Game.stars, Game.letters = 4, "letters/alone_"

local forgiven = 3  -- mistakes

function Game:OnWake()
    Lesson.AnyGame.OnWake(self)
    self.items = letters(TheLesson.items)
    self.known = { self.items, letters(TheLesson.older) }
    self.friendPicture, self.friendName = TheLesson.friend:match("^(%S+) (.+)$")
    self.mistakes, self.number = 0, tonumber(SceneName():match("%d+"))
    self.order = self:Order()
end
function Game:HasBeenPlayed() return ProgressService.getInstance():CompleteGame(LevelManager.getInstance().LevelId) end

-- The letters that this game asks for, shuffled. Each of the level's letters has its turn: where there are seven, in the first
-- or in the last game.
function Game:Order()
    local order = {}
    for round = 1, math.min(self.stars, #self.items) do order[round] = self.items[(2 * self.number + round) % #self.items + 1] end
    return List.Shuffle(order)
end
function Game:SignOf(round) return self.order[(round - 1) % #self.order + 1] end
function Game:SoundOf(item) return sounds[item] end
function Game:NameOf(item) return Quoted(self:SoundOf(item)) end

function Game:Draw(thing, item)
    local letter = thing:FindBelow("Letter")
    letter:SetActive(true)
    letter:GetComponent(Image).sprite = Load(self.letters .. item, Sprite)
    letter:SetLocalScale(Vec3(1, 1, 1) * (utf8.len(item) > 2 and 0.8 or 0.9))  -- long ones would touch both sides
end

function Game:Meet() self:Say(self.friendName .. "在等我们！") end

function Game:Miss(thing, goal)
    self.mistakes = self.mistakes + 1
    Lesson.AnyGame.Miss(self, thing, goal)
end

-- The level's stars, including the one for this game.
function Game:StarsSoFar()
    local stars = (self.number == 1 and 0 or LevelManager.Star) + (self.mistakes <= forgiven and 1 or 0)
    return self.number == 3 and math.max(stars, 1) or stars
end

function Game:WonAll()
    if self.number == 3 then LevelManager.getInstance():RecordLevel(self:StarsSoFar()) end
end

function Game:End()
    LevelManager.Star = self:StarsSoFar()
    local level = LevelManager.getInstance()
    if self.number == 3 then return level:CompleteLevel("end.mp4") end
    local next = "scene_" .. self.number + 1
    level:LoadVideoScene(next .. ".mp4", next)
end
