use "lesson"

-- The levels that are made from tables. Besides its game, "lesson.tsv" in a level's own pack names
--   character, pinyin, words    and a line for each word that has a picture
--   others                      characters that were learned before
--   alike                       those that look most like this one
--   apart                       for "totem": characters of which no two look the same on a block
--   strangers                   words without the character
--   strokes                     where its strokes begin, bend and end

-- The scene of a module. It opens the game that the level asks for.
local Opening = class("Lesson.Opening", Component)
Opening.module = ""  -- Recognize, Study or Practise

local folders = { Recognize = "GetRecognizePath", Study = "GetStudyPath", Practise = "GetPractisePath" }

function Opening:OnWake()
    ReadLesson(FileUtil.LoadFile(LevelSceneHelper[folders[self.module]]() .. "lesson.tsv"))
    ResourcesUtil.Load(TheLesson.game, Template):Spawn(self.object)
end

-- All rounds of a game are about the character of the level.
local Game = class("Lesson.Game", Lesson.AnyGame)

local untilAlike = 3  -- from this step on, similar characters are mixed in

function Game:OnWake()
    self.character, self.words = TheLesson.character, Items(TheLesson.words)
    self.called = self:NameOf(self.character)  -- in sentences
    Lesson.AnyGame.OnWake(self)
    self.known = { Items(self.step >= untilAlike and TheLesson.alike or ""), Items(TheLesson.others) }
end
function Game:HasBeenPlayed() return StudyProgressService.getInstance():CompleteGame(LevelSceneHelper.LevelId) end

function Game:SignOf() return self.character end
function Game:NameOf(character) return Quoted(character) end
function Game:Draw(thing, character) thing:GetComponentBelow(Text).text = character end

-- Says what the character is called, and a word with it.
function Game:Introduce()
    self:Say(self.called .. "！")
    local word = self.words[1]
    if word then self:Say(Quoted(word) .. (self.character == "的" and "。" or "的" .. self.called .. "。")) end
end
function Game:Meet()
    local card = ResourcesUtil.Load("meet", Template):Spawn(self.object)
    card:GetComponentBelow(Text).text = self.character
    self:Also(Motion.Appear, card)
    self:Introduce()
    Motion.Grow(card, 0.01, 0.25)
    Destroy(card)
end

-- ---------- Games with the words of the character: a star for each

local WordGame = class("Lesson.WordGame", Game)

function WordGame:OnWake()
    self.stars = #Items(TheLesson.words)
    Game.OnWake(self)
end

local longest = 2.7  -- how many characters fit side by side on a card; longer words are written smaller

-- Shows a word on a card of the template "word". Without a picture, the word is larger.
function WordGame:ShowWord(card, word)
    local picture, text = card:FindBelow("Picture"), card:FindBelow("Word")
    picture:SetActive(TheLesson[word] ~= nil)
    if TheLesson[word] then picture:GetComponent(Image).sprite = Load("pictures/" .. TheLesson[word], Sprite) end
    text.anchoredPosition = Vec2(0, TheLesson[word] and -67 or 0)
    text:SetLocalScale(Vec3(1, 1, 1) * math.min(TheLesson[word] and 1 or 1.35, longest / #CharactersOf(word)))
    text:GetComponent(Text).text = word
end

-- The word and others without the character, shuffled.
function WordGame:Among(word, count)
    local others = List.Shuffle(Items(TheLesson.strangers))
    return List.Shuffle { word, table.unpack(others, 1, count - 1) }
end

function CharactersOf(word)
    local characters = {}
    for _, code in utf8.codes(word) do characters[#characters + 1] = utf8.char(code) end
    return characters
end

-- Stretches a line between two places of its parent. The line is a box 100 long, whose pivot is its left end.
function Stretch(line, from, to)
    line.localPosition = from
    line.localAngles = Vec3(0, 0, math.deg(math.atan(to.y - from.y, to.x - from.x)))
    line:SetLocalScale(Vec3(math.max(Distance(from, to), 1) / 100, 1, 1))
end
