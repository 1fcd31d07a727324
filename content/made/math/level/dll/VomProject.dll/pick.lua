-- One of several things is the right one: the larger, the different one, or the one that is asked for. It comes first in the
-- text, but stands anywhere on the board. A thing after "~" is a model, which shows above the others.
--
--   pick 哪一个大？ elephant@1.2 mouse@0.6
Games.pick = "pick"

local Pick = class("Math.Pick", Math.Game)
local most, wide, largest, roomForMany = 6, 820, 230, 0.82  -- UI units; several of a kind keep apart from the others

function Pick:OnWake()
    Math.Game.OnWake(self)
    self.things = Copies(self:The("Things"), most)
end

-- The question, the things, and the model if there is one.
function Pick:Read(words)
    local question, specs, model = words[1], {}, nil
    for i = 2, #words do
        if words[i]:sub(1, 1) == "~" then model = words[i]:sub(2) else List.Add(specs, words[i]) end
    end
    return question, specs, model
end

-- What a wrong thing says about itself. That includes its number, where the question is how many there are.
local function describe(spec)
    local number, count = tonumber(spec:match("^#(%d+)")), tonumber(spec:match("%*(%d+)"))
    if number then return "这是" .. Number(number) .. "。" end
    if count then return "这里有" .. Amount(count, spec) .. "。" end
    return NameOf(spec) ~= "" and "这是" .. NameOf(spec) .. "。" or nil
end

function Pick:Place(specs, model)
    local shown, order = {}, {}
    for i = 1, #specs do order[i] = i end
    List.Shuffle(order)
    local step = math.min(wide / #specs, largest + 70)
    for place, i in ipairs(order) do
        local thing = self.things[i]
        Show(thing, specs[i], "Thing" .. i)
        local room = specs[i]:find("*", 1, true) and roomForMany or 1
        thing:SetLocalScale(Vec3(1, 1, 1) * room * math.min(step - 16, model and 170 or largest) / 150)
        thing.localPosition = Vec3((place - (#specs + 1) / 2) * step, model and -72 or 0, 0)
        self.hints[thing.name] = describe(specs[i])
        shown[i] = thing
    end
    return shown
end

function Pick:Round(words)
    local question, specs, model = self:Read(words)
    local shown, sign = self:Place(specs, model), self:The("Model")
    sign:SetActive(model ~= nil)
    if model then Show(sign:Child(0), model) sign:Child(0):SetActive(true) end
    self:AppearInRow(shown)
    self:Choose(question, shown, shown[1])
    self:Praise(shown, question)
    self:Vanish(shown)
end

-- "哪一个大？" is answered by "这个大！"
function Pick:Praise(shown, question)
    local answer = question:match("哪一个(.+)？$")
    self:Also(Motion.Hop, shown[1], 70, 0.5)
    self:Say(answer and "这个" .. answer .. "！" or "对啦！")
end

-- ---------- On a seesaw: after the answer it shows who is heavier
--
--   weigh 谁更重？ elephant mouse            the first one is right
Games.weigh = "weigh"

local Weigh = class("Math.Weigh", Pick)
local arm, tilt = 250, 13

function Weigh:Place(specs)
    local shown = Pick.Place(self, specs)
    self.isFirstLeft = math.random(2) == 1
    for i, thing in ipairs(shown) do
        thing:SetLocalScale(Vec3(1, 1, 1))
        thing.localPosition = Vec3((i == 1) == self.isFirstLeft and -arm or arm, 86, 0)
    end
    self:The("Beam").localAngles = Vec3(0, 0, 0)
    return shown
end

function Weigh:Praise(shown, question)
    local heavyIsFirst = question:find("重") ~= nil
    local heavy, light = shown[heavyIsFirst and 1 or 2], shown[heavyIsFirst and 2 or 1]
    local way = heavyIsFirst == self.isFirstLeft and tilt or -tilt
    self:Sound("wood")
    self:Also(Motion.Hop, light, 60, 0.6)
    Motion.Turn(self:The("Beam"), way, 0.6)
    self:Say(NameOf(self:SpecOf(heavy)) .. "重，" .. NameOf(self:SpecOf(light)) .. "轻！")
end
function Weigh:SpecOf(thing) return self.specs[tonumber(thing.name:match("%d+"))] end
function Weigh:Read(words)
    local question, specs = Pick.Read(self, words)
    self.specs = specs
    return question, specs
end
