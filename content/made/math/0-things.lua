-- Things that count, compare and line up: in games and films. A thing is named like its picture, and may say more about itself:
--
--   duck*3     three of them            duck@1.5   larger         circle:r   red, blue, yellow, green, violet or orange
--   duck<      looks the other way      duck^90    turned         duck!      only its shadow         #3   the number itself
--   ball/box   one above the other, as many as there are
--
--   Show(thing, "duck*3")               on an object made from the template "story/Thing"

function Lines(text) return text:gmatch("[^\r\n]+") end
function Split(text, mark)
    local parts = {}
    for part in text:gmatch("[^" .. mark .. "]+") do parts[#parts + 1] = part end
    return parts
end

-- ---------- Words

local names = {}  -- picture → { name, measure }
for line in Lines(Load("story/thing_names", TextAsset).text) do
    local picture, name, measure = line:match("^(%S+)\t(%S+)\t(%S+)")
    if picture then names[picture] = { name = name, measure = measure } end
end
local function entryOf(spec) return names[spec:match("^[%w_]+")] or { name = "", measure = "个" } end
function NameOf(spec) return entryOf(spec).name end
function MeasureOf(spec) return entryOf(spec).measure end

local digits = { "一", "二", "三", "四", "五", "六", "七", "八", "九" }
function Number(number)
    if number < 10 then return digits[number] or "零" end
    return (number >= 20 and digits[number // 10] or "") .. "十" .. (digits[number % 10] or "")
end
-- Before a measure word, 2 is 两 instead of 二.
function Amount(number, spec) return (number == 2 and "两" or Number(number)) .. MeasureOf(spec) .. NameOf(spec) end

-- ---------- Pictures

local colors = { r = "#FF7A59", b = "#5BA0FF", y = "#FFCB3D", g = "#66C987", v = "#A98BF0", o = "#FFB35C" }
local columnsOf = { 1, 2, 2, 2, 3, 3, 3, 3, 3, 4 }
local largestOfMany = 0.56

-- Things that are shown together all get the size that the most numerous kind needs, so that more never looks like less.
local most = 1
function ShowTogether(specs)
    most = 1
    for count in table.concat(specs, " "):gmatch("%*(%d+)") do most = math.max(most, tonumber(count)) end
end

-- The places of several things of one kind, as shares of the area from its middle, and the size of each.
local function placesOf(count)
    local columns, cells = columnsOf[count] or 5, columnsOf[math.max(count, most)] or 5
    local rows, places = math.ceil(count / columns), {}
    for i = 0, count - 1 do
        local row = i // columns
        local inRow = math.min(columns, count - row * columns)
        places[i + 1] = Vec2(i % columns - (inRow - 1) / 2, (rows - 1) / 2 - row) / cells
    end
    return places, 1.16 / cells
end

local function paint(part, spec, size)
    local image = part:GetComponent(Image)
    local name = spec:match("^[%w_]+")
    local scale, turn = tonumber(spec:match("@([%d.]+)")) or 1, tonumber(spec:match("%^(%d+)")) or 0
    image.sprite = Load("MathSprites/shapes/" .. name, Sprite) or Load("pictures/" .. name, Sprite)
    image.color = Color(spec:find("!", 1, true) and "#34315A60" or colors[spec:match(":(%a)") or ""] or "#FFFFFF")
    part.localAngles = Vec3(0, 0, turn)
    part:SetLocalScale(Vec3(spec:find("<", 1, true) and -scale or scale, scale, 1) * size)
end

-- Where there are several of one thing, each gets a name of its own.
function Show(thing, spec, name)
    thing.name = name or spec
    local picture, text, isNumber = thing:Find("Picture"), thing:Find("Text"), spec:sub(1, 1) == "#"
    text:SetActive(isNumber)
    picture:SetActive(not isNumber)
    if isNumber then
        text:GetComponent(Text).text = spec:sub(2)
        return
    end
    local area = picture:Size().x
    local whole = area / picture:Child(0):Size().x
    local specs = Split(spec, "/")
    local places, size = {}, 1.12 / #specs
    for i = 1, #specs do places[i] = Vec2(0, (#specs + 1) / 2 - i) / #specs end
    if #specs == 1 then
        local count = tonumber(spec:match("%*(%d+)"))
        places, size = placesOf(count or 1)
        size = count and math.min(size, largestOfMany) or 1
        for i = 2, #places do specs[i] = spec end
    end
    for i, part in ipairs(Copies(picture, #specs)) do
        part:SetActive(i <= #specs)
        if i <= #specs then
            part.localPosition = Vec3(places[i].x, places[i].y, 0) * area
            paint(part, specs[i], size * whole)
        end
    end
end

-- ---------- Planets

-- Neighbouring planets look different: each has one of these places, which becomes the first child of the canvas.
local places = { "Blocks", "Beach", "Town", "Meadow", "Stage", "Lane", "ReadingCorner", "Bamboo" }
function ShowPlanet(canvas, level, tint)
    local place = Spawn("places/" .. places[(level - 1) % #places + 1], canvas)
    place:SetAsFirstSibling()
    place:GetComponent(Place).tint = tint
end
