-- The child posts letters in the box with their sign. A wrong box puts out its tongue, and the letter lies on it.
local Post = class("Games.Post", Lesson.Game)
Post.stars = 5

local gap = 250

function Post:OnWake()
    Lesson.Game.OnWake(self)
    self.boxes, self.letter = Copies(self:The("Boxes"), self:InStep(2, 2, 3)), self:The("Envelope")
    self.hand = self.letter.localPosition
    for i, box in ipairs(self.boxes) do box.localPosition = Vec3((i - (#self.boxes + 1) / 2) * gap, 0, 0) end
end

function Post:Tell()
    local signs = self:Mix(self:SignOf(1), #self.boxes)
    for i, box in ipairs(self.boxes) do self:Show(box, signs[i]) end
    local letters = List.Copy(signs)  -- one for each box, and the rest for random ones
    while #letters < self.stars do List.Add(letters, signs[math.random(#signs)]) end
    for round, sign in ipairs(List.Shuffle(letters)) do
        self.letter.localPosition = self.hand
        self:Show(self.letter, sign)
        self:Also(Motion.Appear, self.letter)
        local question = (round == 1 and "送信啦！|" or "") .. "这封信送给" .. self:NameOf(sign) .. "！"
        local _, box = self:AwaitDrop(question, { self.letter }, self.boxes, function(letter, box) return letter.name == box.name end)
        self.letter:SetActive(false)
        self:Sound("paper")
        self:Also(Motion.Hop, box, 30)
        self:WinStar(box)
        self:Say(self:NameOf(sign) .. "收到啦！")
    end
end

function Post:Refuse(letter, box)
    local tongue = box:Find("Tongue")
    self:Sound("puff")
    letter.position = tongue.position
    Motion.Appear(tongue, 0.25)
    wait(0.7)
    tongue:SetActive(false)
end
