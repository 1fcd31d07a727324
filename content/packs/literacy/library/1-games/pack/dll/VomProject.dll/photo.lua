-- A parade passes. The child takes a picture when the right one is in the frame; otherwise Zorp's face is in it.
local Photo = class("Games.Photo", Lesson.Game)
Photo.stars = 4
Photo.hint = "我是%s！"

local animals = List.Shuffle { "rabbit", "pig", "duck", "sheep", "elephant", "panda", "penguin", "turtle" }
local gap, speed, faster, slow, inFrame = 250, 96, 24, 0.45, 120  -- the right one lingers

function Photo:OnWake()
    Lesson.Game.OnWake(self)
    self.walkers, self.photo = Copies(self:The("Parade"), math.ceil(self.object:Size().x / gap) + 1), self:The("Photo")
    for i, walker in ipairs(self.walkers) do
        walker.localPosition = Vec3((i - #self.walkers / 2) * gap, 0, 0)
        walker:Find("Animal"):GetComponent(Image).sprite = Load("pictures/" .. animals[(i - 1) % #animals + 1], Sprite)
    end
    for i, walker in ipairs(List.Shuffle(List.Copy(self.walkers))) do
        self:Show(walker, i % 3 == 1 and self.character or self:Other(self.character))
    end
end

function Photo:InFrame()
    for _, walker in ipairs(self.walkers) do
        if math.abs(walker.localPosition.x) < inFrame then return walker end
    end
end
function Photo:IsRightTime()
    local seen = self:InFrame()
    return self:IsListening() and seen ~= nil and seen.name == self.character
end

-- The finger shows not only where, but when.
function Photo:Help() return { self:IsRightTime() and self:The("Shutter") or nil } end

function Photo:OnFrame()
    local edge, pace = #self.walkers * gap / 2, (speed + faster * self.step) * (self:IsRightTime() and slow or 1)
    if self:IsPressed() and self:IsRightTime() then pace = 0 end  -- slow fingers lift late
    for _, walker in ipairs(self.walkers) do
        local x = walker.localPosition.x - pace * Delta()
        walker.localPosition = Vec3(x < -edge and x + 2 * edge or x, 14 * math.abs(math.sin(x / 40)), 0)
    end
end

function Photo:Tell()
    for round = 1, self.stars do
        local question = (round == 1 and "小动物来啦！|" or "") .. self.called .. "走过来，就拍一张！"
        local walker = self:Await({ question = question, things = { self:The("Shutter") } })
        self:Develop(walker)
        self:WinStar(self.photo)
        self:Say(self.called .. "！")
        while self:InFrame() == walker do wait() end  -- otherwise pressing again at once would be right
        self.photo:SetActive(false)
    end
end

-- The button of the camera counts, and so does whoever is in the frame. All others say who they are, and wait for their turn.
function Photo:Answer(thing)
    local walker = self:InFrame()
    if self.photo:IsActive() then return true end
    if thing ~= self:The("Shutter") and thing ~= walker then
        if not List.Contains(self.walkers, thing) then return false end
        self:Also(Motion.Shake, thing)
        self:Speak(self.hints[thing.name])
        return true
    end
    self:Sound("tap", 1.6)
    if self:IsRightTime() then
        self.request.answer = walker
    else
        self:Miss(walker or thing)
        self:Also(function()
            self:Develop()
            wait(1.2)
            self.photo:SetActive(false)
        end)
    end
    return true
end

-- The picture shows who was there, or Zorp, who has jumped in front.
function Photo:Develop(walker)
    self.photo:Find("Guest"):SetActive(walker == nil)
    self.photo:Find("Animal"):SetActive(walker ~= nil)
    self.photo:Find("Character"):SetActive(walker ~= nil)
    if walker then
        self.photo:Find("Animal"):GetComponent(Image).sprite = walker:Find("Animal"):GetComponent(Image).sprite
        self.photo:Find("Character"):GetComponent(Text).text = walker.name
    end
    Motion.Appear(self.photo, 0.3)
end
