use "tale"

-- A module of a lesson as a little story on one screen. It is told from top to bottom by a task, which waits wherever the
-- child has something to do:
--
--   local Morning = class("Morning", Story)
--   function Morning:Tell()
--       local child = self:AwaitTap("小朋友在睡觉。|点一点，叫醒他！", { self:The("Boy"), self:The("Girl") })
--       Motion.Pulse(child)
--       self:Say("早上好！")
--   end
--
-- The scene puts it on the canvas, beside <Use template="story/Friends"/>. Every Button below the canvas is a thing that
-- answers a touch; a `Story.Piece` beside it can be dragged. When the task has ended, so has
-- the module: Vom and Zorp cheer, and the next one follows.
local Story = class("Story", Tale)

Story.hints = {}  -- by the name of a thing: what is said when it was the wrong one

local patience = 8      -- seconds until a task is said again
local pause = 3         -- at least so many after the end of what was said: the first tasks take long to tell
local timesSaid = 3     -- after that the finger shows it
local memory = 4        -- how long a touch counts that came before its task
local memoryOfSame = 1  -- the same for another touch of what was right last: a balloon wants three, a cookie one
local reach = 150       -- how near to the middle of its goal a thing may be dropped beside it, in UI units
local slip = 80         -- what is let go so near to its home wasn't brought anywhere
local tapIsWorth = 240  -- how far a finger would have gone instead, where something is rubbed or shaken
local notes = { 1, 1.125, 1.26, 1.5, 1.68, 2 }  -- each success sounds higher than the last

local ends = {
    recognizescene = function() LevelSceneHelper.CompleteRecognize() end,
    studyscene = function() LevelSceneHelper.CompleteStudy() end,
    practisescene = function() LevelSceneHelper.CompletePractise() end,
    scene = function() LevelSceneHelper.Complete() end,  -- of other courses
}

function Story:OnStart()
    self.finger = self:The("Finger")
    self.finger:SetParent(self.object)  -- in front of all things
    self.successes, self.early = 0, {}
    self.found = {}  -- by thing, for games where it stays: no answer any more, and no mistake
    for _, button in ipairs(self.object:GetComponentsBelow(Button)) do self:Listen(button.object) end
    Tale.OnStart(self)
    self.chime = self.sounds.object:AddComponent(AudioSource)  -- what was right often makes a sound in the same moment
end

-- A copy of a thing answers touches too.
function Story:Listen(thing)
    local button = thing:GetComponent(Button)
    button.pressedScale = 1  -- whatever swells while a finger shrinks it would stay smaller
    button.onClick:Add(function() self:Touch(thing) end, self)
end

-- Each stands where another one did, for `OnWake`: else who plays again knows the places.
function Story:ChangePlaces(things)
    local ground = {}
    for i, thing in ipairs(things) do ground[i] = thing.localPosition - Vec3(0, thing:Size().y / 2, 0) end
    for i, place in ipairs(List.Shuffle(ground)) do things[i].localPosition = place + Vec3(0, things[i]:Size().y / 2, 0) end
end

-- Whether a finger is on one of the things. A hand that only holds the tablet isn't, nor one on the friends in its corners.
function Story:IsPressed()
    local system = EventSystem.Current()
    local pressed = system and system:Pressed()
    return pressed ~= nil and pressed ~= self.vom and pressed ~= self.zorp and pressed:GetComponent(Button) ~= nil
end

function Story:Speak(text)
    local length = Tale.Speak(self, text)
    self.quietSince = Now() + math.max(length + pause - patience, 0)
    return length
end

-- Until what was said last has been heard: a question would cut it off.
function Story:HearOut() while self.voice:IsPlaying() do wait() end end

-- ---------- What the child does

-- What stands before "|" in a question is said only the first time. The child may answer at once.

-- The thing that is tapped, out of those that are right.
function Story:AwaitTap(question, things)
    return self:Await({ question = question, things = things, fits = function(thing) return List.Contains(things, thing) end })
end

-- The piece and the goal that it was brought to. `fits(piece, goal)` says whether it belongs there; without it every piece
-- belongs everywhere.
function Story:AwaitDrop(question, pieces, goals, fits)
    return self:Await({ question = question, things = pieces, goals = goals, belongs = fits or function() return true end })
end

-- Something to do with a finger until it is done: to rub, shake or stir a thing that has a Button and PointerEvents. `work(way, finger,
-- isTap)` hears how far the finger has gone and where on the thing it is, in UI units, and answers which part is done; 1 is all. Taps
-- help too, wherever they are.
function Story:AwaitWork(question, thing, work)
    local request = { question = question, things = { thing } }
    function request.work(way, pixel, isTap)
        if self.request ~= request or request.answer then return end
        self.quietSince = Now()
        if work(way, thing:ToLocal(pixel), isTap) >= 1 then request.answer = thing end
    end
    local touches = thing:GetComponent(PointerEvents)
    touches:RemoveAll()
    touches.onDown:Add(function(event) request.pressed = event.position end, self)
    touches.onDrag:Add(function(event) request.work(Distance(event.movement, Vec2()) / self:Unit(), event.position, false) end, self)
    return self:Await(request)
end

function Story:IsListening() return self.request ~= nil and not self.request.answer end

function Story:Await(request)
    request.mistakes, request.said = 0, 0
    self.request = request
    self:AnswerEarly()
    if not request.answer then self:Ask() end
    while not request.answer do
        wait()
        if Now() - self.quietSince > patience and not self.voice:IsPlaying() then
            if request.said < timesSaid then self:Ask() else self:Point() end
        end
    end
    self.finger:SetActive(false)
    self.request, self.answered = nil, request.answer
    self:Succeed(request.answer)
    return request.answer, request.goal
end

-- Quick children touch the next things while the last one still moves. That counts where it is right, unless they have become other
-- things, but not in games that wait for the right moment.
function Story:AnswerEarly()
    local request = self.request
    while #self.early > 0 and self:IsListening() do
        local touch = table.remove(self.early, 1)
        local lasts = touch.thing == self.answered and memoryOfSame or memory
        local goal = request.goals and self:GoalOf(touch.thing)
        local mayBeRight = request.fits or request.work or goal and request.belongs(touch.thing, goal)
        if mayBeRight and Now() - touch.time < lasts and touch.thing.name == touch.name then self:Answer(touch.thing) end
    end
end

-- True: it was one of the right things.
function Story:Answer(thing)
    local request = self.request
    if request.fits and request.fits(thing) then
        request.answer = thing
    elseif request.work then
        self:Sound("tap")
        request.work(tapIsWorth, request.pressed or Vec2(thing.position.x, thing.position.y), true)
    elseif request.goals and List.Contains(request.things, thing) then
        self:Send(thing)
    else
        return false
    end
    return true
end

function Story:Ask()
    local request = self.request
    if not request then return end
    request.said = request.said + 1
    local before, question = request.question:match("^(.-)|?([^|]*)$")
    self:Speak(request.said == 1 and before .. question or question)
end

-- Where help leads: to a right thing, and to the goal that it belongs to. Nowhere, while nothing right is to be seen.
function Story:Help()
    local request = self.request
    if not self:IsListening() then return {} end
    if request.goals then
        for _, thing in ipairs { request.missed or request.things[1], table.unpack(request.things) } do
            for _, goal in ipairs(request.goals) do
                if request.belongs(thing, goal) then return { thing, goal } end
            end
        end
    end
    if not request.fits then return { request.things[1] } end
    local middle, nearest = self.object.position, nil  -- others may be on their way out
    for _, thing in ipairs(request.things) do
        local isSeen = thing:IsActiveInTree() and request.fits(thing)
        if isSeen and (not nearest or Distance(thing.position, middle) < Distance(nearest.position, middle)) then nearest = thing end
    end
    return { nearest }
end

-- The finger goes where help leads, until somebody has followed it.
function Story:Point()
    self.quietSince = Now()
    local request = self.request
    if request.isPointedAt then return end
    request.isPointedAt = true
    self.finger:SetAsLastSibling()
    self:Start(function()
        while self.request == request and not request.answer do
            local thing, goal = table.unpack(self:Help())
            self.finger:SetActive(thing ~= nil)
            if thing then
                Motion.Over(1.6, function(part)
                    local way = goal and goal.position - thing.position or Vec3()
                    self.finger.position = thing.position + way * Motion.Ease(math.min(part * 1.4, 1))
                end)
            else
                wait()
            end
        end
    end)
end

-- Whatever is touched answers at once. The end of a drag is no touch. The second half of a double tap may be right, but is no mistake.
function Story:Touch(thing)
    local piece = thing:GetComponent("Story.Piece")
    if piece and piece.isDragged then return end
    if thing == self.vom or thing == self.zorp then
        self:Figure(thing, "cheer")
        self:Also(Motion.Hop, thing, 40)
        return self:Ask()
    end
    if self.found[thing] then return self:Also(Motion.Hop, thing, 30) end
    local request = self.request
    if not self:IsListening() then
        List.Add(self.early, { thing = thing, name = thing.name, time = Now() })
        return self:Also(Motion.Hop, thing, 30)
    end
    if self:Answer(thing) then return end
    local isSecond = EventSystem.Current():IsSecondTap()
    if request.goals and List.Contains(request.goals, thing) then
        if #request.things > 1 then return self:Also(Motion.Pulse, thing) end
        local piece = request.things[1]
        if not isSecond or request.belongs(piece, thing) then self:Send(piece, thing) end
    elseif not isSecond then
        self:Miss(thing)
    end
end

function Story:Succeed(thing)
    self.successes = self.successes + 1
    self.chime.pitch = notes[(self.successes - 1) % #notes + 1]
    self.chime:Play(Load("sounds/right", AudioClip))
    self:Also(Motion.Hop, thing)
    self:Burst(thing)
end

-- Zorp is as puzzled as the child. After the second time the right thing makes itself known.
function Story:Miss(thing)
    local request = self.request
    request.mistakes = request.mistakes + 1
    self:Sound("wrong")
    self:Figure(self.zorp, "sad")
    self:Also(Motion.Shake, thing)
    self:Speak((self.hints[thing.name] or "") .. request.question:match("[^|]*$"))
    if request.mistakes == 2 then self:Start(function() self:Glow(request) end) end
end

function Story:Glow(request)
    while self.request == request and not request.answer do
        for _, thing in ipairs(request.things) do
            if thing == self:Help()[1] or request.fits and request.fits(thing) then
                self:Also(Motion.Pulse, thing, 0.12, 0.8)
            end
        end
        wait(1.2)
    end
end

-- Pixels of the screen for a UI unit.
function Story:Unit() return self.object:GetComponentInParents(Canvas).object.localScale.y end

-- To a place of the screen. What others do to the thing meanwhile adds to it, as in motion.lua.
function Story:Carry(thing, place, seconds, bow)
    local way, done = place - thing.position, Vec3()
    local high = (bow or 0) * self:Unit()
    Motion.Over(seconds, function(part)
        local now = way * Motion.Ease(part) + Vec3(0, high * math.sin(part * math.pi), 0)
        thing.position = thing.position + now - done
        done = now
    end)
end

-- Five stars fly out of a thing.
function Story:Burst(thing)
    for i = 1, 5 do
        local star = Spawn("story/Star", self.object)
        star.position = thing.position
        self:Start(function()
            local angle = (i / 5 + 0.05) * 2 * math.pi
            Motion.GoBy(star, Vec3(math.cos(angle) * 150, math.sin(angle) * 150, 0), 0.45)
            Destroy(star)
        end)
    end
end

-- ---------- Stars to be won

-- A row of dull ones, for `OnWake`.
function Story:ShowStars(count) self.starRow, self.won = Copies(Spawn("story/Stars", self.object), count), 0 end

-- The last answer is given. Here a course writes down what the child has done: it may leave while it is praised. Modules of characters
-- are ticked when they were opened from the dictionary.
function Story:WonAll() LevelSceneHelper.RecordModule(LevelSceneHelper.lessonType) end

-- A star flies from the thing into the row.
function Story:WinStar(thing)
    self.won = self.won + 1
    if self.won == #self.starRow then self:WonAll() end
    local home = self.starRow[self.won]
    if not home then return end
    local star, start = Spawn("story/Star", self.object), thing.position
    self:Start(function()
        Motion.Over(0.6, function(part)
            star.position = start + (home.position - start) * Motion.Ease(part)
            star:SetLocalScale(Vec3(1, 1, 1) * (1 + 0.8 * math.sin(part * math.pi)))
        end)
        Destroy(star)
        home:GetComponent(Image).color = Color("#FFFFFF")
        Motion.Pulse(home, 0.3)
    end)
end

-- ---------- Dragging

-- A tap on the piece sends it where there is only one goal, and one on the goal where there is only one piece.
function Story:GoalOf(piece) return #self.request.goals == 1 and self.request.goals[1] end
function Story:Send(piece, goal)
    goal = goal or self:GoalOf(piece)
    if not goal then
        self:Ask()
        return self:Also(Motion.Hop, piece, 30)
    end
    local part, place = piece:GetComponent("Story.Piece"), piece:Parent():ToLocal(goal.position)
    -- On its way it only turns to where it belongs: the other half of a double tap changes nothing.
    if part.sentTo and (part.sentTo == goal or not self.request.belongs(piece, goal)) then return end
    part.sentTo = goal
    piece:SetAsLastSibling()
    self:Start(function()
        if part:Fly(Vec3(place.x, place.y, 0), 0.4) then part:Settle() end
    end)
end

local function covers(goal, piece)
    local place, size = goal:ToLocal(piece.position), goal:Size()
    return math.abs(place.x) < size.x / 2 and math.abs(place.y) < size.y / 2
end

-- A piece has been let go. True: it lies at its goal. Only what is meant can be a mistake.
function Story:Drop(piece, isMeant)
    local request = self.request
    if not self:IsListening() or not request.goals or not List.Contains(request.things, piece) then return false end
    local best, least
    for _, goal in ipairs(request.goals) do
        local distance = Distance(piece.position, goal.position)
        if not least or distance < least then best, least = goal, distance end
    end
    if least > reach * self:Unit() and not covers(best, piece) then return false end
    if request.belongs(piece, best) then
        request.answer, request.goal = piece, best
        return true
    end
    if not isMeant then return false end
    request.missed = piece
    self:Miss(piece, best)
    self:Refuse(piece, best)
    return false
end

-- What a piece does at a wrong goal before it flies home. It may take its time.
function Story:Refuse(piece, goal) end

-- Follows the finger. What is dropped at a wrong place goes home.
local Piece = class("Story.Piece", Component)

function Piece:OnStart()
    self.home, self.ways = self.object.localPosition, 0
    self.story = self.object:GetComponentInParents(Story)
end
function Piece:OnBeginDrag()
    self.ways, self.isDragged = self.ways + 1, true
    self.object:SetAsLastSibling()
end
function Piece:OnDrag(event) self.object.position = Vec3(event.position.x, event.position.y, 0) end
function Piece:OnEndDrag()
    self.isDragged = false
    self:Start(function() self:Settle() end)
end

-- A finger still had it when all were put away. It never heard the end of that.
function Piece:OnEnable()
    if self.isDragged then self.isDragged, self.sentTo, self.object.localPosition = false, nil, self.home end
end

-- What is brought while something else still moves waits there for its turn, unless it becomes another thing.
function Piece:Settle()
    self.sentTo = nil
    local way, name = self.ways, self.object.name
    local isMeant = self.story:IsListening() and Distance(self.object.localPosition, self.home) > slip
    while not self.story:IsListening() do wait() end
    if self.ways ~= way then return end  -- it was taken away again
    local isThere = self.object.name == name and self.story:Drop(self.object, isMeant)
    if not isThere and self.ways == way then self:Fly(self.home, 0.3) end
end

-- Until somebody takes it or sends it elsewhere. True: it has come there.
function Piece:Fly(place, seconds)
    self.ways = self.ways + 1
    local way, start = self.ways, self.object.localPosition
    Motion.Over(seconds, function(part)
        if self.ways == way then self.object.localPosition = start + (place - start) * Motion.Ease(part) end
    end)
    return self.ways == way
end

-- ---------- The end

function Story:End()
    ends[SceneName():match("^%a+")]()
end
