use "story"

-- The games of lessons are stories in which stars are won. They are about signs: characters, letters or things. `TheLesson`
-- holds what the lesson's own pack says in a text with lines "name<tab>value":
--
--   game    the game to open
--   step    its difficulty, from 1 to 4: more things, faster ones, or more similar ones
--   light   the time of day in its place
--
-- The module of a course derives a class `Lesson.Game` from `Lesson.AnyGame`. It says how a sign is drawn (`Draw`) and
-- called (`NameOf`), which sign a round is about (`SignOf`), and which others the child knows (`known`). Games derive from
-- that class:
--
--   local Pond = class("Games.Pond", Lesson.Game)
--   function Pond:Tell()
--       for round = 1, self.stars do
--           local sign = self:SignOf(round)
--           local leaf = self:AwaitTap("跳到" .. self:NameOf(sign) .. "上！", self:Deal(self.leaves, sign))
--           self:WinStar(leaf)
--       end
--   end
local Game = class("Lesson.AnyGame", Story)
Game.stars = 3

-- What the voice says; %s is the name of a sign. Each game has its own texts, and so does a course in another language.
Game.opening, Game.question = "", ""
Game.praise, Game.hint = "%s！", "这是%s。"  -- hint: said when a wrong thing is touched

local hardest = 4
local rows, spacing, reach, enough = 5, 84, 90, 0.7  -- for things that can be wiped away; `enough` is the share that has to go

function ReadLesson(text)
    TheLesson = {}
    for name, value in text:gmatch("([^\t\n]+)\t([^\n]*)") do TheLesson[name] = value end
end
-- Splits a list at its blanks.
function Items(text)
    local items = {}
    for item in (text or ""):gmatch("%S+") do items[#items + 1] = item end
    return items
end
-- A sign or word for a Chinese sentence. In quotation marks, the voice reads it as it does alone, whatever stands beside it.
function Quoted(sign) return "“" .. sign .. "”" end
function Named(things, name)
    local found = {}
    for _, thing in ipairs(things) do
        if thing.name == name and thing:IsActive() then found[#found + 1] = thing end
    end
    return found
end

function Game:OnWake()
    self.hints = {}
    self.step = math.min((tonumber(TheLesson.step) or 1) + (self:HasBeenPlayed() and 1 or 0), hardest)
    if TheLesson.light then self:The("Place"):GetComponent(Place).tint = TheLesson.light end
    self:ShowStars(self.stars)
end

-- Whether the child plays the lesson again. Then it is a step harder.
function Game:HasBeenPlayed() return false end

-- The value for the game's step. The last value also holds for all further steps.
function Game:InStep(...) return (select(math.min(self.step, select("#", ...)), ...)) end

function Game:QuestionOf(round) return (round == 1 and self.opening .. "|" or "") .. self.question:format(self:NameOf(self:SignOf(round))) end
function Game:Praise(sign) self:Say(self.praise:format(self:NameOf(sign))) end

-- ---------- Signs

-- The sign and others with different names, shuffled. The others come from the lists in `known`, beginning with the first one.
function Game:Mix(sign, count)
    local others = {}
    for _, list in ipairs(self.known) do
        for _, other in ipairs(List.Shuffle(List.Copy(list))) do
            if self:NameOf(other) ~= self:NameOf(sign) and not List.Contains(others, other) then List.Add(others, other) end
        end
    end
    local mixed = { sign }
    for i = 1, count - 1 do mixed[i + 1] = others[(i - 1) % #others + 1] end
    return List.Shuffle(mixed)
end
function Game:Other(sign)
    local pair = self:Mix(sign, 2)
    return pair[1] == sign and pair[2] or pair[1]
end

-- Shows a sign on a thing, and names the thing after it.
function Game:Show(thing, sign)
    thing.name = sign
    self.hints[sign] = self.hint:format(self:NameOf(sign))
    self:Draw(thing, sign)
end

-- Lets all these things appear, one with the sign and the rest with others. Returns the right one, in a list.
function Game:Deal(things, sign)
    for i, each in ipairs(self:Mix(sign, #things)) do
        self:Show(things[i], each)
        self:Also(Motion.Appear, things[i])
    end
    return Named(things, sign)
end

-- Waits for a tap on whichever thing shows the sign at that moment, while things come and go.
function Game:AwaitSign(question, things, sign)
    return self:Await({ question = question, things = things, fits = function(thing) return thing.name == sign end })
end

-- Whether the next thing to appear is right: decided by chance, but always after two wrong ones.
function Game:IsNextRight()
    self.wrongOnes = math.random(2) == 1 and 0 or ((self.wrongOnes or 0) + 1) % 3
    return self.wrongOnes == 0
end

-- What the course says about the sign before a game asks for it.
function Game:Meet() end

-- ---------- What can be wiped away

-- Covers the thing with copies of its first child.
function Game:Cover(parent)
    local puffs = Copies(parent, rows * rows)
    for i, puff in ipairs(puffs) do
        puff.localPosition = Vec3((i - 1) % rows - rows // 2, (i - 1) // rows - rows // 2, 0) * spacing
    end
    return puffs
end

function Game:AwaitWiped(question, thing, puffs)
    local left = List.Copy(puffs)
    local function wipe(i) self:Also(Motion.Fade, table.remove(left, i), 0, 0.25) end
    self:AwaitWork(question, thing, function(_, finger, isTap)
        local before = #left
        for i = #left, 1, -1 do
            if Distance(Vec2(left[i].localPosition.x, left[i].localPosition.y), finger) < reach then wipe(i) end
        end
        if isTap and #left == before and before > 0 then wipe(before) end  -- even where it is already clean
        return (1 - #left / #puffs) / enough
    end)
    while #left > 0 do wipe(#left) end
end
