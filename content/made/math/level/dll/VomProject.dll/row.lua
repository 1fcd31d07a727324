-- A row goes on as it began. A thing after "?" is missing.
--
--   row 下一个是谁？ apple pear apple pear apple ?pear
Games.row = "row"

local Row = class("Math.Row", Math.Game)
local most, wide = 8, 820

function Row:OnWake()
    Math.Game.OnWake(self)
    self.links, self.choices = Copies(self:The("Links"), most), Copies(self:The("Choices"), 3)
end

function Row:Round(words)
    local question, count = words[1], #words - 1
    local step, shown, kinds, gaps = math.min(wide / count, 150), {}, {}, {}
    for i = 1, count do
        local isMissing, spec = words[i + 1]:match("^(%??)(.+)$")
        local link = self.links[i]
        Show(link, isMissing == "?" and "#?" or spec, "Link" .. i)
        link:SetLocalScale(Vec3(1, 1, 1) * (step - 10) / 140)
        link.localPosition = Vec3((i - (count + 1) / 2) * step, (i % 2) * 12, 0)
        shown[i] = link
        if isMissing == "?" then List.Add(gaps, { link = link, spec = spec }) end
        if not List.Contains(kinds, spec) then List.Add(kinds, spec) end
    end
    self:Appear(shown, 0.1)
    local last
    while #gaps > 0 do last = self:Fill(gaps, kinds, question, last ~= nil) end
    self:WinStar(last)
    for i, link in ipairs(shown) do  -- a wave runs along it
        self:Also(Motion.Hop, link, 40, 0.35)
        self:Sound("tap", 0.9 + 0.08 * i)
        wait(0.1)
    end
    self:Say("接上啦！")
    self:Vanish(shown)
end

local function gapOf(spec, gaps)
    for _, gap in ipairs(gaps) do
        if gap.spec == spec then return gap end
    end
end

-- The child may choose the missing things in any order; each goes where it belongs.
function Row:Fill(gaps, kinds, question, isQuiet)
    local offered, right = {}, {}
    for i, spec in ipairs(List.Shuffle(List.Copy(kinds))) do
        if i <= #self.choices then List.Add(offered, spec) end
    end
    if not List.Contains(offered, gaps[1].spec) then offered[math.random(#offered)] = gaps[1].spec end
    local choices = {}
    for i, spec in ipairs(offered) do
        local choice = self.choices[i]
        Show(choice, spec, "Choice" .. i)
        choice.localPosition = Vec3((i - (#offered + 1) / 2) * 170, 0, 0)
        choices[i] = choice
        if gapOf(spec, gaps) then List.Add(right, choice) end
    end
    for _, gap in ipairs(gaps) do self:Also(Motion.Pulse, gap.link, 0.2, 0.8) end
    self:Appear(choices, 0.08)
    local choice = self:Await({ question = question, things = right, choices = choices, isQuiet = isQuiet,
        fits = function(thing) return List.Contains(right, thing) end })
    local gap = gapOf(offered[List.IndexOf(choices, choice)], gaps)
    List.Remove(gaps, gap)
    self:Carry(choice, gap.link.position, 0.35)
    Show(gap.link, gap.spec, gap.link.name)
    self:Sound("wood")
    self:Vanish(choices)
    return gap.link
end
