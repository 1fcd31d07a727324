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
-- answers a touch; with a `Story.Piece` beside the Button, it can also be dragged. When the task ends, so does the module:
-- Vom and Zorp cheer, and the next module follows.
local Story = class("Story", Tale)

Story.hints = {}  -- what to say about a wrong thing, by its name

local patience = 8      -- seconds until a question is repeated
local pause = 3         -- but at least this many after the last words: the first questions are long
local timesSaid = 3     -- how often a question is said before the finger shows the answer
local memory = 4        -- for how many seconds a touch counts that came before its question
local memoryOfSame = 1  -- the same for the thing that was right last: a balloon needs three taps, a cookie one
local reach = 150       -- how far from the middle of its goal a thing may be dropped, in UI units
local slip = 80         -- a thing that is let go this close to its home wasn't meant to go anywhere
local tapIsWorth = 240  -- where something is rubbed or shaken, a tap counts as if the finger had moved this far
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
    self.found = {}  -- things that were found and stay: touching them is neither an answer nor a mistake
    for _, button in ipairs(self.object:GetComponentsBelow(Button)) do self:Listen(button.object) end
    Tale.OnStart(self)
    self.chime = self.sounds.object:AddComponent(AudioSource)  -- a right thing often makes a sound of its own at the same moment
end

-- Lets a thing answer touches. Copies of things need this, too.
function Story:Listen(thing)
    local button = thing:GetComponent(Button)
    button.pressedScale = 1  -- otherwise a thing that swells while a finger shrinks it would stay smaller
    button.onClick:Add(function() self:Touch(thing) end, self)
end

-- Shuffles the places of the things; to be called in `OnWake`. Otherwise a child who plays again would know the places.
function Story:ChangePlaces(things)
    local ground = {}
    for i, thing in ipairs(things) do ground[i] = thing.localPosition - Vec3(0, thing:Size().y / 2, 0) end
    for i, place in ipairs(List.Shuffle(ground)) do things[i].localPosition = place + Vec3(0, things[i]:Size().y / 2, 0) end
end

-- Whether a finger is on one of the things. A hand that only holds the tablet doesn't count, nor does one on the friends in the corners.
function Story:IsPressed()
    local system = EventSystem.Current()
    local pressed = system and system:Pressed()
    return pressed ~= nil and pressed ~= self.vom and pressed ~= self.zorp and pressed:GetComponent(Button) ~= nil
end

-- Making a new voice takes a moment. The game goes on meanwhile, and only the latest words are said.
function Story:Speak(text)
    if not coroutine.isyieldable() then
        self:Also(self.Speak, self, text)
        return 0
    end
    self.latestWords, self.quietSince = text, Now()
    await(Globals.LoadVoice(text))
    return self.latestWords == text and self:SpeakNow(text) or 0
end

-- Says words whose voice is there.
function Story:SpeakNow(text)
    local length = Tale.Speak(self, text)
    self.quietSince = Now() + math.max(length + pause - patience, 0)
    return length
end

-- Waits until the last words have been heard, which a question would cut off.
function Story:HearOut() while self.voice:IsPlaying() do wait() end end

-- ---------- What the child does

-- In a question, the part before "|" is said only the first time. The child may answer at once.

-- Waits for a tap on one of the right things, and returns that thing.
function Story:AwaitTap(question, things)
    return self:Await({ question = question, things = things, fits = function(thing) return List.Contains(things, thing) end })
end

-- Waits until a piece is brought to its goal, and returns both. `fits(piece, goal)` says whether the piece belongs there;
-- without it, every piece belongs everywhere.
function Story:AwaitDrop(question, pieces, goals, fits)
    return self:Await({ question = question, things = pieces, goals = goals, belongs = fits or function() return true end })
end

-- Waits until a thing has been rubbed, shaken or stirred enough. The thing needs a Button and PointerEvents. `work(way,
-- finger, isTap)` is told how far the finger has moved and where on the thing it is, in UI units, and returns how much is
-- done: 1 is all. Taps help, too, wherever they are.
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

-- Quick children touch the next things while the last one is still moving. Such a touch counts if it is right and the thing
-- hasn't become another one since, but not in games that wait for the right moment.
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

-- Takes the touch of a thing as an answer. False if it is a wrong one.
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

-- What help points at: a right thing, and the goal that it belongs to. Empty while nothing right can be seen.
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
    local middle, nearest = self.object.position, nil  -- things at the edge may be leaving
    for _, thing in ipairs(request.things) do
        local isSeen = thing:IsActiveInTree() and request.fits(thing)
        if isSeen and (not nearest or Distance(thing.position, middle) < Distance(nearest.position, middle)) then nearest = thing end
    end
    return { nearest }
end

-- Lets the finger show what `Help` returns until the child has answered.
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

-- Every touched thing reacts at once. The end of a drag isn't a touch. The second half of a double tap may be right, but is
-- never a mistake.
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

-- Zorp is as puzzled as the child. After the second mistake, the right thing draws attention to itself.
function Story:Miss(thing)
    local request = self.request
    request.mistakes = request.mistakes + 1
    self:Sound("wrong")
    self:Figure(self.zorp, "sad")
    self:Also(Motion.Shake, thing)
    self:Also(self.Speak, self, (self.hints[thing.name] or "") .. request.question:match("[^|]*$"))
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

-- The number of screen pixels in a UI unit.
function Story:Unit() return self.object:GetComponentInParents(Canvas).object.localScale.y end

-- Moves a thing to a place on the screen. This adds to its other movements, like those in motion.lua.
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

-- Shows a row of dull stars. To be called in `OnWake`.
function Story:ShowStars(count) self.starRow, self.won = Copies(Spawn("story/Stars", self.object), count), 0 end

-- Called with the last answer. Courses override this to save what the child has done, since it may leave while it is praised. By
-- default it ticks a module of characters that was opened from the dictionary.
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

-- With only one goal, a tap on a piece sends it there. With only one piece, a tap on a goal does.
function Story:GoalOf(piece) return #self.request.goals == 1 and self.request.goals[1] end
function Story:Send(piece, goal)
    goal = goal or self:GoalOf(piece)
    if not goal then
        self:Ask()
        return self:Also(Motion.Hop, piece, 30)
    end
    local part, place = piece:GetComponent("Story.Piece"), piece:Parent():ToLocal(goal.position)
    -- A flying piece turns only towards a goal where it belongs, so the second half of a double tap changes nothing.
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

-- Called when a piece has been let go. True if it is at its goal. Only a drop that was meant can be a mistake.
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

-- What a piece does at a wrong goal before it flies home, for as long as that takes.
function Story:Refuse(piece, goal) end

-- A thing that follows the finger, and flies home when it is dropped at a wrong place.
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

-- If the piece was put away under a finger, the end of that drag never came.
function Piece:OnEnable()
    if self.isDragged then self.isDragged, self.sentTo, self.object.localPosition = false, nil, self.home end
end

-- A piece that is brought while something else is still moving waits there for its turn, unless it becomes another thing.
function Piece:Settle()
    self.sentTo = nil
    local way, name = self.ways, self.object.name
    local isMeant = self.story:IsListening() and Distance(self.object.localPosition, self.home) > slip
    while not self.story:IsListening() do wait() end
    if self.ways ~= way then return end  -- it was taken away again
    local isThere = self.object.name == name and self.story:Drop(self.object, isMeant)
    if not isThere and self.ways == way then self:Fly(self.home, 0.3) end
end

-- Flies until somebody takes the piece or sends it elsewhere. True if it has arrived.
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
