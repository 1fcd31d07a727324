use "tale"

-- Tells the lines of its lesson: a sentence, and what shows with it. "#b" is a letter, other names are pictures.
local Film = class("PinyinFilm", Tale)
Film.lesson = TextAsset
local most, wide, high, largest = 8, 820, 330, 330

function Film:OnWake()
    local parent = self:The("Things")
    while parent:ChildCount() < most do Clone(parent:Child(0), parent) end
    self.things = parent:Children()
end

local function isLetter(name) return name:sub(1, 1) == "#" end

local function pictureOf(name, isAlone)
    if isLetter(name) then return Load((isAlone and "letters/alone_" or "letters/letter_") .. name:sub(2), Sprite) end
    return Load("pictures/" .. name, Sprite)
end

-- How far apart things stand in this many rows, and how large letters are: all the same size, with room for their tails and
-- gaps between finals.
local function arrange(names, rows)
    local inRow, longest = math.ceil(#names / rows), 1
    local step = math.min(wide / inRow, largest)
    local width = inRow > 1 and step - 30 or 440
    for _, name in ipairs(names) do
        if isLetter(name) then longest = math.max(longest, utf8.len(name) - 1) end
    end
    return { rows = rows, inRow = inRow, step = step, letters = Vec2(width, math.min(step * 1.5, high / rows, width * 2.4 / longest)) }
end

-- Many letters stand in two rows, if that makes them clearly larger.
local function bestOrder(names)
    local one, two = arrange(names, 1), arrange(names, 2)
    return isLetter(names[1]) and two.letters.y > one.letters.y * 1.2 and two or one
end

local function placeOf(i, count, order)
    local row = (i - 1) // order.inRow
    local beside = math.min(order.inRow, count - row * order.inRow)
    return Vec3(((i - 1) % order.inRow - (beside - 1) / 2) * order.step, ((order.rows - 1) / 2 - row) * high / 2, 0)
end

function Film:Tell()
    for line in self.lesson.text:gmatch("[^\r\n]+") do
        local names = {}
        for name in line:gmatch("%S+") do names[#names + 1] = name end
        self:Beat(table.remove(names, 1), names)
    end
    self:Sound("cheer")
    self:Figure(self.vom, "cheer")
    self:Figure(self.zorp, "cheer")
    wait(1.2)
end

-- The things pop up one by one while the bird speaks, and hop.
function Film:Beat(sentence, names)
    for _, thing in ipairs(self.things) do thing:SetActive(false) end
    local start, length = Now(), self:Speak(sentence)
    local order = bestOrder(names)
    for i, name in ipairs(names) do
        local thing = self.things[i]
        thing:GetComponent(Image).sprite = pictureOf(name, #names == 1)
        thing.localPosition = placeOf(i, #names, order)
        thing:SetSize(isLetter(name) and order.letters or Vec2(order.step - 10, order.step - 10))
        self:Sound("tap", 0.8 + 0.1 * i)
        self:Also(Motion.Appear, thing, 0.35)
        wait(0.3)
    end
    wait(math.max(length - (Now() - start), 0.2))
    for i = 1, #names do self:Also(Motion.Hop, self.things[i], 36, 0.4) end
    wait(#names == 1 and isLetter(names[1]) and 1.2 or 0.5)  -- a new letter wants to be looked at
end
