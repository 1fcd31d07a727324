-- Sways in the wind until somebody taps it. The game says whether it pops.
local Balloon = class("Practise.Balloon", Component)
Balloon.character = ""
Balloon.pop = AudioClip
Balloon.knock = AudioClip

function Balloon:OnStart()
    self.home = self.object.anchoredPosition
    self.object:Find("Character"):GetComponent(Text).text = self.character
    self.object:GetComponent(Button).onClick:Add(function() self:Tap() end, self)
end

function Balloon:OnFrame()
    local time = Now() + self.home.x  -- so that no two sway together
    self.object.anchoredPosition = self.home + Vec2(math.sin(time) * 5, math.sin(time * 1.7) * 10)
end

function Balloon:Tap()
    if self.isGone then return end
    if self.game:IsRight(self) then
        self.isGone = true
        self.game.effects:Play(self.pop)
        self.game:TakeSun(self.object.position)
        self:Start(function() self:Pop() end)
    else
        self.game.effects:Play(self.knock)
        self:Start(function() self:Shake() end)
    end
end

function Balloon:Pop()
    for part = 0, 1, 0.1 do
        self.object.localScale = Vec3(1, 1, 1) * (1 + part / 3)
        self.object:GetComponent(Image).color = Color(1, 1, 1, 1 - part)
        wait()
    end
    self.object:SetActive(false)
end

function Balloon:Shake()
    for part = 0, 1, 0.05 do
        self.object.localAngles = Vec3(0, 0, 12 * math.sin(part * 4 * math.pi) * (1 - part))
        wait()
    end
    self.object.localAngles = Vec3()
end
