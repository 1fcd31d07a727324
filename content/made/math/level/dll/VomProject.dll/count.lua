-- Things to be counted: each one that is touched says its number. Then the child finds that number.
Games.count = "count"

local Count = class("Math.Count", Math.Game)
local wide, high = 760, 300

function Count:OnWake()
    Math.Game.OnWake(self)
    local most = 1
    for _, round in ipairs(self.rounds) do most = math.max(most, tonumber(round[2])) end
    self.things = Copies(self:The("Things"), most)
    Copies(self:The("Cards"), 3)
end

-- Places the things in one or two rows, every other one a little higher.
function Count:Place(spec, count)
    local shown, rows = {}, count > 4 and 2 or 1
    local inRow = math.ceil(count / rows)
    for i, thing in ipairs(self.things) do
        if i <= count then
            local row, column = (i - 1) // inRow, (i - 1) % inRow
            local columns = row == 0 and inRow or count - inRow
            local step = math.min(wide / inRow, 230)
            Show(thing, spec, "Thing" .. i)
            thing:Find("Badge"):SetActive(false)
            thing:SetLocalScale(Vec3(1, 1, 1) * math.min(rows == 1 and 1.35 or 1, step / 160))
            thing.localPosition = Vec3((column - (columns - 1) / 2) * step, ((rows - 1) / 2 - row) * high / 2 + (column % 2) * 24, 0)
            List.Add(shown, thing)
        end
    end
    return shown
end

function Count:Round(words)
    local spec, count = words[1], tonumber(words[2])
    local shown = self:Place(spec, count)
    self:Appear(shown)
    local left = List.Copy(shown)
    for number = 1, count do
        local request = { question = "有几" .. MeasureOf(spec) .. NameOf(spec) .. "？|点一点，数一数！", things = left, isQuiet = number > 1 }
        request.fits = function(thing) return List.Contains(left, thing) end
        local thing = self:Await(request)
        List.Remove(left, thing)
        thing:Find("Badge"):SetActive(true)
        thing:Find("Badge/Text"):GetComponent(Text).text = tostring(number)
        self:Speak(Number(number))
        wait(0.25)
    end
    wait(0.4)
    for _, thing in ipairs(shown) do self:Also(Motion.Hop, thing, 36) end
    self:Say(Amount(count, spec) .. "！")
    self:ChooseNumber(Number(count) .. "是哪一个？", count)
    self:Vanish(shown)
end
