-- Blocks show a character from its head to its feet. A tap turns one of them; what is mixed up mumbles a mixed name.
local Totem = class("Games.Totem", Lesson.Game)

local whole, untilMumbled, untilHelp = 390, 1.2, 9  -- UI units; seconds; turns until the wrong blocks draw attention

function Totem:OnWake()
    Lesson.Game.OnWake(self)
    self.known = { Items(TheLesson.apart) }  -- otherwise a block could belong to two characters
    self.blocks = Copies(self:The("Blocks"), self:InStep(3, 3, 3, 4))
    local height = whole / #self.blocks
    for i, block in ipairs(self.blocks) do
        local place = ((#self.blocks + 1) / 2 - i) * height
        block.localPosition, block:FindBelow("Character").localPosition = Vec3(0, place, 0), Vec3(0, -place, 0)
        block:SetSize(Vec2(block:Size().x, height))
    end
end

-- The round in the middle asks for a character that the child has met before.
function Totem:Tell()
    for round = 1, self.stars do
        local sign = round == 2 and self:Other(self.character) or self.character
        self.faces = self:Mix(sign, self:InStep(3, 4))
        for i, block in ipairs(self.blocks) do self:Show(block, self:NextFace(sign, i == round and 2 or 1)) end
        self:The("Model"):SetActive(round == 1)
        self:Draw(self:The("Model"), sign)
        local question = (round == 1 and "佐普把字弄乱了！|" or "") .. "点一点积木，拼出" .. self:NameOf(sign) .. "！"
        self:Await({ question = question, things = self.blocks, sign = sign, turns = 0 })
        self:WinStar(self.blocks[2])
        for _, block in ipairs(self.blocks) do self:Also(Motion.Hop, block, 40) end
        self:Say("拼好了！" .. self:NameOf(sign) .. "！")
        wait(0.4)
    end
end

function Totem:NextFace(face, turns) return self.faces[(List.IndexOf(self.faces, face) + (turns or 1) - 1) % #self.faces + 1] end
function Totem:WrongBlocks(sign)
    local wrong = {}
    for _, block in ipairs(self.blocks) do
        if block.name ~= sign then List.Add(wrong, block) end
    end
    return wrong
end
function Totem:Help() return { self:IsListening() and self:WrongBlocks(self.request.sign)[1] or nil } end

function Totem:Answer(block)
    local request = self.request
    if not List.Contains(self.blocks, block) then return false end
    self:Show(block, self:NextFace(block.name))
    self:Sound("wood", 0.8 + 0.2 * List.IndexOf(self.blocks, block))
    self:Also(Motion.Over, 0.15, function(part) block:FindBelow("Window"):SetLocalScale(Vec3(part, 1, 1)) end)
    self.quietSince, request.turns = Now(), request.turns + 1
    request.things = self:WrongBlocks(request.sign)
    if #request.things == 0 then
        request.answer = block
    else
        if request.turns == untilHelp then self:Also(self.Glow, self, request) end
        self:Also(self.Mumble, self, request, request.turns)
    end
    return true
end

function Totem:Mumble(request, turns)
    wait(untilMumbled)
    if self.request ~= request or request.answer or request.turns ~= turns then return end
    self:Figure(self.zorp, "sad")
    local names = ""
    for _, block in ipairs(self.blocks) do names = names .. self:NameOf(block.name) .. "，" end
    self:Speak("我是" .. names .. "哎呀！")
end
