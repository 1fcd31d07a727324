-- Things line up on the stairs, in the order in which the text has them.
--
--   order 从小到大点一点！ mouse@0.5 cat@0.8 horse@1.1
Games.order = "order"

local Order = class("Math.Order", Math.Game)
local most, wide, rise = 5, 800, 22
local number, drawn = 62, 0.83  -- half the height of a number; the share of a picture's height that is drawn on

function Order:OnWake()
    Math.Game.OnWake(self)
    self.things, self.steps = Copies(self:The("Things"), most), Copies(self:The("Steps"), most)
end

function Order:Round(words)
    local question, count = words[1], #words - 1
    local step, order, shown = math.min(wide / count, 210), {}, {}
    for i = 1, count do order[i] = i end
    List.Shuffle(order)
    for i, stair in ipairs(self.steps) do
        stair:SetActive(i <= count)
        stair.localPosition = Vec3((i - (count + 1) / 2) * step, 0, 0)
        stair:SetSize(Vec2(step - 8, 30 + rise * i))
    end
    for place, i in ipairs(order) do
        Show(self.things[i], words[i + 1], "Thing" .. i)
        self.things[i].localPosition = Vec3((place - (count + 1) / 2) * step, 0, 0)
        self.things[i]:SetLocalScale(Vec3(1, 1, 1))
        shown[i] = self.things[i]
    end
    self:AppearInRow(shown)
    for i = 1, count do
        self:Await({ question = question, things = { shown[i] }, choices = { table.unpack(shown, i) }, isQuiet = i > 1,
            fits = function(thing) return thing == shown[i] end })
        self:Climb(shown[i], self.steps[i])
        if i < count then self:Speak(i == 1 and "然后呢？" or "下一个！") end
    end
    self:WinStar(shown[count])
    wait(0.5)
    for i, thing in ipairs(shown) do
        self:Also(Motion.Hop, thing, 50)
        self:Sound("tap", 0.9 + 0.1 * i)
        wait(0.12)
    end
    self:Say("排好啦！")
    self:Vanish(shown)
end

-- How high the middle of a thing is above its feet.
local function heightOf(thing)
    local picture, height = thing:Find("Picture"), 0
    if not picture:IsActive() then return number end
    for _, part in ipairs(picture:Children()) do
        if part:IsActive() then height = math.max(height, drawn * part:Size().y / 2 * part.localScale.y - part.localPosition.y) end
    end
    return height
end

function Order:Climb(thing, stair)
    self:Sound("wood")
    self:Also(self.Carry, self, thing, stair.position + Vec3(0, (stair:Size().y + heightOf(thing)) * self:Unit(), 0), 0.4, 60)
end
