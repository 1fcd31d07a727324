-- Some things are there, and others come or leave. How many are there now? With "?", the question is how many a box of ten lacks.
--
--   sum bird 2+1; fish 5-2; apple 7+?
Games.sum = "sum"

local Sum = class("Math.Sum", Math.Game)
local most, wide, outside = 10, 780, 900

function Sum:OnWake()
    Math.Game.OnWake(self)
    self.things = Copies(self:The("Things"), most)
    Copies(self:The("Cards"), 3)
end

function Sum:PlaceOf(i, count)
    local rows = count > 5 and 2 or 1
    local inRow = math.ceil(count / rows)
    local row, column = (i - 1) // inRow, (i - 1) % inRow
    return Vec3((column - (inRow - 1) / 2) * math.min(wide / inRow, 170), rows == 1 and 0 or 76 - row * 152, 0)
end

function Sum:Round(words)
    local spec, first, sign, second = words[1], words[2]:match("^(%d+)([+-])(.+)$")
    first = tonumber(first)
    if second == "?" then return self:FillTen(spec, first) end
    second = tonumber(second)
    local all = sign == "+" and first + second or first
    local shown = {}
    for i, thing in ipairs(self.things) do
        if i <= all then
            Show(thing, spec, "Thing" .. i)
            thing.localPosition = self:PlaceOf(i, all)
            thing:SetLocalScale(Vec3(1, 1, 1) * (all > 5 and 0.9 or 1.1))
            shown[i] = thing
        end
    end
    local there = { table.unpack(shown, 1, first) }
    self:Appear(there)
    self:ShowSum(first .. "")
    self:HearOut()
    self:Say(Amount(first, spec) .. "。")
    if sign == "+" then self:Come(shown, first, spec, second) else self:Leave(shown, first, spec, second) end
    self:ShowSum(first .. " " .. (sign == "+" and "+" or "−") .. " " .. second)
    self:ChooseNumber("现在有几" .. MeasureOf(spec) .. "？", sign == "+" and all or first - second)
    self:ShowSum("")
    self:Vanish(shown)
end

function Sum:ShowSum(text) self:The("Sum"):GetComponent(Text).text = text end

function Sum:Come(shown, first, spec, count)
    for i = first + 1, first + count do
        local thing = shown[i]
        local place = thing.localPosition
        thing.localPosition = place + Vec3(outside, 60, 0)
        thing:SetActive(true)
        self:Start(function() Motion.Go(thing, place, 0.9, 50) end)
        wait(0.2)
    end
    self:Sound("whoosh")
    self:Say("又来了" .. Amount(count, spec) .. "！")
end
function Sum:Leave(shown, first, spec, count)
    self:Sound("whoosh")
    for i = first - count + 1, first do
        local thing = shown[i]
        self:Start(function()
            Motion.Go(thing, thing.localPosition + Vec3(outside, 80, 0), 1.2, 60)
            thing:SetActive(false)
        end)
        wait(0.15)
    end
    self:Say("少了" .. Amount(count, spec) .. "！")
end

-- Asks how many things are missing in a box with room for ten.
function Sum:FillTen(spec, first)
    local shown = {}
    for i, thing in ipairs(self.things) do
        Show(thing, i <= first and spec or spec:match("^[%w_]+") .. "!", "Thing" .. i)
        thing.localPosition = self:PlaceOf(i, most)
        thing:SetLocalScale(Vec3(1, 1, 1) * 0.9)
        shown[i] = thing
    end
    self:Appear(shown, 0.06)
    self:ShowSum(first .. " + ? = 10")
    self:ChooseNumber("有" .. Amount(first, spec) .. "。|还要几" .. MeasureOf(spec) .. "，才是十" .. MeasureOf(spec) .. "？", most - first)
    for i = first + 1, most do
        Show(shown[i], spec, shown[i].name)
        self:Also(Motion.Hop, shown[i], 30)
        self:Sound("tap", 0.8 + 0.08 * i)
        wait(0.12)
    end
    self:ShowSum(first .. " + " .. most - first .. " = 10")
    self:Say(Number(first) .. "和" .. Number(most - first) .. "，凑成十！")
    self:ShowSum("")
    self:Vanish(shown)
end
