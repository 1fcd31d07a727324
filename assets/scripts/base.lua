-- What every code module can use besides the program's classes.
local Globals, values = ...

for _, name in ipairs { "Find", "FindByTag", "FindAllByTag", "FindComponent", "FindComponents", "NewObject", "Clone", "Spawn",
                        "Destroy", "DestroyNow", "KeepAcrossScenes", "Exists", "CollidersAt", "CastRay", "Send", "Load",
                        "LoadAll", "LoadScene", "SceneExists", "SceneName", "PlayOnce", "StopTweens", "Log", "LogWarning", "LogError",
                        "Now", "Delta", "TimeScale", "SetTimeScale" } do
    _G[name] = Globals[name]
end

-- ---------- Waiting, in functions that run as tasks

local function pause(what)
    if not coroutine.isyieldable() then
        error("only a task can wait; start one with self:Start(function() ... end)", 3)
    end
    local succeeded, result = coroutine.yield(what)
    if not succeeded then error(result, 3) end
    return result
end

-- Waits for this many game seconds; without a number, until the next frame.
function wait(seconds) pause(seconds) end

-- Returns the result of a task of the program: local reply = await(service:Ask("name"))
function await(task) return pause(task) end

-- ---------- Small values: tables with x, y … and operators

local function operators(meta, make, fields)
    local function combine(change)
        return function(a, b)
            local parts = {}
            for i, field in ipairs(fields) do
                parts[i] = change(type(a) == "number" and a or a[field], type(b) == "number" and b or b[field])
            end
            return make(table.unpack(parts))
        end
    end
    meta.__add = combine(function(a, b) return a + b end)
    meta.__sub = combine(function(a, b) return a - b end)
    meta.__mul = combine(function(a, b) return a * b end)
    meta.__div = combine(function(a, b) return a / b end)
    meta.__unm = function(a) return a * -1 end
    meta.__eq = function(a, b)
        for _, field in ipairs(fields) do
            if a[field] ~= b[field] then return false end
        end
        return true
    end
    meta.__tostring = function(a)
        local parts = {}
        for i, field in ipairs(fields) do parts[i] = string.format("%g", a[field]) end
        return "(" .. table.concat(parts, ", ") .. ")"
    end
end
operators(values.Vec2, Vec2, { "x", "y" })
operators(values.Vec3, Vec3, { "x", "y", "z" })
operators(values.Color, Color, { "r", "g", "b", "a" })
operators(values.Rect, Rect, { "x", "y", "width", "height" })

function Distance(a, b)
    local d = a - b
    return math.sqrt(d.x * d.x + d.y * d.y + (d.z or 0) * (d.z or 0))
end

-- Clones the first child until there are `count` children, and returns them all. To be called in `OnWake`: only things that
-- are there when the game starts answer touches.
function Copies(parent, count)
    while parent:ChildCount() < count do Clone(parent:Child(0), parent) end
    return parent:Children()
end

-- ---------- Lists: tables with items from 1 on, and lists of the program, which have these as methods too

local insertLive, removeLive, clearLive = List.InsertLive, List.RemoveLive, List.ClearLive
List.InsertLive, List.RemoveLive, List.ClearLive = nil, nil, nil
local function isLive(list) return type(list) == "userdata" end

function List.Count(list) return #list end
function List.Add(list, item) list[#list + 1] = item end
function List.Insert(list, index, item)
    if isLive(list) then insertLive(list, index, item) else table.insert(list, index, item) end
end
function List.RemoveAt(list, index)
    if isLive(list) then removeLive(list, index) else table.remove(list, index) end
end
function List.Clear(list)
    if isLive(list) then clearLive(list) return end
    for i = #list, 1, -1 do list[i] = nil end
end
function List.IndexOf(list, item)
    for i = 1, #list do
        if list[i] == item then return i end
    end
    return nil
end
function List.Contains(list, item) return List.IndexOf(list, item) ~= nil end
function List.Remove(list, item)
    local index = List.IndexOf(list, item)
    if index then List.RemoveAt(list, index) end
    return index ~= nil
end
function List.Copy(list)
    local copy = {}
    for i = 1, #list do copy[i] = list[i] end
    return copy
end
function List.Shuffle(list)
    for i = #list, 2, -1 do
        local k = math.random(i)
        list[i], list[k] = list[k], list[i]
    end
    return list
end

-- ---------- Dates: { year, month, day, hour, minute, second, weekday (1 is Monday) } and seconds since 1970

Date = {}

-- The local date and time of a moment, or of now.
function Date.Of(seconds)
    local moment = math.floor(seconds or Globals.Wall())
    local local_ = moment + Globals.ZoneOffset(moment)
    local days, rest = local_ // 86400, local_ % 86400
    local z = days + 719468  -- years begin in March, so that the leap day comes last
    local era = z // 146097
    local dayOfEra = z % 146097
    local yearOfEra = (dayOfEra - dayOfEra // 1460 + dayOfEra // 36524 - dayOfEra // 146096) // 365
    local dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra // 4 - yearOfEra // 100)
    local march = (5 * dayOfYear + 2) // 153
    local month = march < 10 and march + 3 or march - 9
    return {
        year = yearOfEra + era * 400 + (month <= 2 and 1 or 0), month = month, day = dayOfYear - (153 * march + 2) // 5 + 1,
        hour = rest // 3600, minute = rest // 60 % 60, second = rest % 60, weekday = (days + 3) % 7 + 1,
    }
end

function Date.Seconds(date)
    local year = date.month <= 2 and date.year - 1 or date.year
    local era = year // 400
    local yearOfEra = year % 400
    local dayOfYear = (153 * (date.month + (date.month > 2 and -3 or 9)) + 2) // 5 + date.day - 1
    local days = era * 146097 + yearOfEra * 365 + yearOfEra // 4 - yearOfEra // 100 + dayOfYear - 719468
    local local_ = days * 86400 + (date.hour or 0) * 3600 + (date.minute or 0) * 60 + (date.second or 0)
    return local_ - Globals.ZoneOffset(local_ - Globals.ZoneOffset(local_))
end

-- "2024-02-29 08:05:00"
function Date.Text(date)
    return string.format("%04d-%02d-%02d %02d:%02d:%02d", date.year, date.month, date.day, date.hour or 0, date.minute or 0, date.second or 0)
end
