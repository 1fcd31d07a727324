use "lesson"

-- The games of the English lessons. The text "lesson" in a lesson's own pack begins with a game, its step and its light, and
-- has a line "word<tab>picture" for each word.
local Opening = class("Words.Opening", Component)

local words, pictures

function Opening:OnWake()
    local text = ResourcesUtil.Load("lesson", TextAsset).text
    words, pictures = {}, {}
    for word, picture in text:gmatch("([^\t\n]+)\t([^\n]+)") do
        words[#words + 1], pictures[word] = word, picture
    end
    List.Shuffle(words)  -- so that a child learns the words, not their order
    local game, step, light = text:match("^(%S+) (%d) (%S+)")
    TheLesson = { step = step, light = light }
    ResourcesUtil.Load(game, Template):Spawn(self.object)
end

-- "Where are the jeans?", but "Where is the bus?"
function Is(word) return word:match("[^us]s$") and "are" or "is" end

-- Each word has its round, and a star.
local Game = class("Lesson.Game", Lesson.AnyGame)
Game.question, Game.praise, Game.hint = "Find %s!", "%s!", "%s! "

function Game:OnWake()
    self.stars, self.known = #words, { words }
    Lesson.AnyGame.OnWake(self)
end
function Game:HasBeenPlayed() return EnglishStudyProgressService.getInstance():CompleteGame(LevelSceneHelper.LevelId) end

function Game:WonAll() EnglishLevelOverBehaviour.Record() end

function Game:SignOf(round) return words[round] end
function Game:NameOf(word) return "the " .. word end
function Game:Draw(thing, word)
    local letter = thing:FindBelow("Letter")
    local picture = thing:FindBelow("Thing") or letter
    if picture == letter then letter.localScale = Vec3(1.3, 1.3, 1) end  -- drawings have margins, letters have none
    picture:SetActive(true)
    picture:GetComponent(Image).sprite = Load("pictures/" .. pictures[word], Sprite)
end

-- Copies the first child until there is one for each word, and shows the words on them.
function Game:Things(parent)
    local things = Copies(parent, #words)
    for i, thing in ipairs(things) do self:Show(thing, words[i]) end
    return things
end
