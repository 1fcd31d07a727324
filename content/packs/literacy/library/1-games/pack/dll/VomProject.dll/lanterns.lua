-- The window is misty. A finger wipes it clear, and there is the character; then it is found on the lanterns of the lane.
local Lanterns = class("Games.Lanterns", Lesson.Game)

local gap, most = 250, 4

function Lanterns:OnWake()
    Lesson.Game.OnWake(self)
    self.window, self.row = self:The("Window"), self:The("Lanterns")
    self.lanterns, self.mist = Copies(self.row, most), self:Cover(self:The("Mist"))
    self:The("Character"):GetComponent(Text).text = self.character
end

function Lanterns:Tell()
    self:AwaitWiped("窗户上都是雾。|用手擦一擦！", self.window, self.mist)
    self:WinStar(self.window)
    self:Introduce()
    Motion.Fade(self.window, 0)
    self.window:SetActive(false)
    for count = self:InStep(2, 3), self:InStep(3, 4) do self:Light(count) end
end

function Lanterns:Light(count)
    local lanterns = { table.unpack(self.lanterns, 1, count) }
    for i, lantern in ipairs(lanterns) do
        lantern.localPosition = Vec3((i - (count + 1) / 2) * math.min(gap, 800 / count), i % 2 * -40, 0)
        self:Shine(lantern, false)
    end
    local found = self:AwaitTap("天黑了。|点亮写着" .. self.called .. "的灯笼！", self:Deal(lanterns, self.character))
    self:Shine(found, true)
    self:WinStar(found)
    self:Say(self.called .. "！")
    wait(0.5)
end

function Lanterns:Shine(lantern, isOn)
    lantern:Find("Glow"):SetActive(isOn)
    lantern:Find("Paper"):GetComponent(Image).color = Color(isOn and "#FFFFFF" or "#CFCBEA")
end

-- The lanterns sway in the evening wind.
function Lanterns:OnFrame()
    self.row.localAngles = Vec3(0, 0, math.sin(Now() * 1.4) * 1.5)
end
