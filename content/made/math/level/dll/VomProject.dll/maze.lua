-- A way through a garden of hedges. The child leads somebody home, with a finger on the way or tap by tap.
--
--   maze 带小兔去找萝卜！ rabbit carrot ..#.../#.#.#./......      rows of the garden; from the first field to the last
Games.maze = "maze"

local Maze = class("Math.Maze", Math.Game)
local field, reach = 112, 3  -- the size of a field in UI units, and how many fields a touch may lead at once

function Maze:OnWake()
    Math.Game.OnWake(self)
    self.fields = Copies(self:The("Fields"), 24)
    self.runner, self.goal = self:The("Runner"), self:The("Goal")
    local touches = self:The("Touch"):GetComponent(PointerEvents)
    touches.onDown:Add(function(event)
        if not self:Lead(event.position) then self:Rustle(event.position) end
    end, self)
    touches.onDrag:Add(function(event) self:Lead(event.position) end, self)
end

function Maze:Round(words)
    local question, rows = words[1], Split(words[4], "/")
    self.columns, self.open = #rows[1], {}
    local index = 0
    for row, text in ipairs(rows) do
        for column = 1, self.columns do
            index = index + 1
            local each = self.fields[index]
            local isOpen = text:sub(column, column) ~= "#"
            each:SetActive(true)
            each:Find("Hedge"):SetActive(not isOpen)
            each.localPosition = Vec3((column - (self.columns + 1) / 2) * field, ((#rows + 1) / 2 - row) * field, 0)
            self.open[index] = isOpen
        end
    end
    for i = index + 1, #self.fields do self.fields[i]:SetActive(false) end
    self.at, self.last = 1, index
    for thing, spec in pairs({ [self.runner] = words[2], [self.goal] = words[3] }) do Show(thing, spec, thing.name) end
    self.runner.localPosition, self.goal.localPosition = self.fields[1].localPosition, self.fields[index].localPosition
    self:Appear({ self.goal, self.runner })
    self:Await({ question = question, things = { self.fields[2] } })
    self:WinStar(self.goal)
    self:Also(Motion.Hop, self.runner, 50)
    self:Say("到啦！")
    self:Vanish({ self.goal, self.runner })
end

-- The open fields beside this one.
function Maze:Around(index)
    local around = {}
    for _, step in ipairs { 1, self.columns, -1, -self.columns } do
        local next = index + step
        local staysInRow = math.abs(step) == self.columns or (next - 1) // self.columns == (index - 1) // self.columns
        if next >= 1 and next <= self.last and staysInRow and self.open[next] then List.Add(around, next) end
    end
    return around
end

function Maze:FieldAt(pixel)
    local finger = self:The("Fields"):ToLocal(pixel)
    for index = 1, self.last do
        local place = self.fields[index].localPosition
        if math.abs(finger.x - place.x) < field / 2 and math.abs(finger.y - place.y) < field / 2 then return index end
    end
end
-- The fields on a way of at most this many steps, or nil if there is none.
function Maze:WayTo(goal, from, steps)
    if from == goal then return {} end
    for _, next in ipairs(steps > 0 and self:Around(from) or {}) do
        local way = self:WayTo(goal, next, steps - 1)
        if way then
            table.insert(way, 1, next)
            return way
        end
    end
end

-- Leads the runner to the finger, which may have skipped a field or two. True if there is a way.
function Maze:Lead(pixel)
    local request = self.request
    if not request or request.answer then return true end
    local goal = self:FieldAt(pixel)
    if not goal or not self.open[goal] then return false end
    for steps = 0, reach do
        local way = self:WayTo(goal, self.at, steps)
        for _, next in ipairs(way or {}) do self:Step(next) end
        if way then return true end
    end
    return false
end
-- Answers a touch that leads nowhere: a hedge rustles, or the runner shows that it wants to be led.
function Maze:Rustle(pixel)
    local touched = self:FieldAt(pixel)
    self:Sound("tap", 0.7)
    if touched and not self.open[touched] then self:Also(Motion.Shake, self.fields[touched]:Find("Hedge"), 6, 0.3)
    else self:Also(Motion.Pulse, self.runner, 0.25) end
end
function Maze:Step(next)
    self.at, self.quietSince = next, Now()
    self:Sound("tap", 0.9 + 0.02 * next)
    self:Start(function() Motion.Go(self.runner, self.fields[next].localPosition, 0.15) end)
    if next == self.last then self.request.answer = self.runner end
end

-- The first field of the way from `from` to the end.
function Maze:NextField(from, seen)
    seen[from] = true
    for _, next in ipairs(self:Around(from)) do
        if next == self.last or not seen[next] and self:NextField(next, seen) then return next end
    end
end
function Maze:ShowHow()
    if self.request and not self.request.answer then self:Step(self:NextField(self.at, {})) end
end
function Maze:Help() return self:IsListening() and { self.fields[self:NextField(self.at, {})] } or {} end
