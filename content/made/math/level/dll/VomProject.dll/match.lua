-- Each thing belongs to one of the places above it: to what it eats, to its shadow, to its number.
--
--   match 谁爱吃什么？ rabbit=carrot monkey=banana dog=bone
Games.match = "match"

local Match = class("Math.Match", Math.Game)
local most, step, smaller, apart = 4, 214, 0.58, 40

function Match:OnWake()
    Math.Game.OnWake(self)
    self.pieces, self.goals = Copies(self:The("Pieces"), most), Copies(self:The("Goals"), most)
    self.raised = {}
end

function Match:Round(words)
    local question, count = words[1], #words - 1
    local places, pieces, goals, isShadow = {}, {}, {}, {}
    for i = 1, count do places[i] = i end
    List.Shuffle(places)
    for i = 1, count do
        local thing, home = words[i + 1]:match("^(.-)=(.+)$")
        local piece, goal = self.pieces[i], self.goals[i]
        Show(piece, thing, "Piece" .. i)
        Show(goal, home, "Goal" .. i)
        isShadow[goal] = home:find("!", 1, true) and not home:find("<", 1, true)
        goal.localPosition = Vec3((i - (count + 1) / 2) * step, 0, 0)
        piece.localPosition = Vec3((places[i] - (count + 1) / 2) * step, 0, 0)
        piece:SetLocalScale(Vec3(1, 1, 1))
        piece:GetComponent("Story.Piece").home = piece.localPosition
        pieces[i], goals[i] = piece, goal
    end
    self:Appear(goals, 0.08)
    self:AppearInRow(pieces, 0.08)
    local left = List.Copy(pieces)
    self.found = {}
    while #left > 0 do
        local piece, goal = self:Await({ question = question, things = left, goals = goals, isQuiet = #left < count,
            belongs = function(piece, goal) return piece.name:sub(6) == goal.name:sub(5) end })
        List.Remove(left, piece)
        self.found[goal] = true
        self:Also(Motion.Hop, goal, 20)
        self:Settle(piece, goal, isShadow[goal])
    end
    self:WinStar(goals[count])
    self:Say("都找到啦！")
    for _, each in ipairs(goals) do List.Add(pieces, each) end
    self:Vanish(pieces)
    for sign in pairs(self.raised) do
        sign.localPosition = sign.localPosition - Vec3(0, apart, 0)
        sign:SetLocalScale(Vec3(1, 1, 1))
    end
    self.raised = {}
end

-- A tap sends the last thing: only one place is free.
function Match:GoalOf() return #self.request.things == 1 and self:Help()[2] end

-- A shadow is filled by its thing. Any other sign moves up, so that both can be seen.
function Match:Settle(piece, goal, isShadow)
    local sign = goal:Find(goal:Find("Text"):IsActive() and "Text" or "Picture")
    if isShadow then
        self:Also(Motion.Grow, piece, sign:Size().x / piece:Size().x, 0.2)
        self:Start(function()
            self:Bring(piece, sign.position, 0.25)
            sign:SetActive(false)
        end)
        return
    end
    self.raised[sign] = true
    local way = Vec3(0, apart * self:Unit(), 0)
    self:Also(self.Bring, self, piece, goal.position - way, 0.25)
    self:Also(self.Carry, self, sign, sign.position + way, 0.25)
    self:Also(Motion.Grow, piece, smaller, 0.2)
    self:Also(Motion.Grow, sign, smaller, 0.2)
end
