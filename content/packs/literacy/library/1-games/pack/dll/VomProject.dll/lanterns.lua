-- The window is misty. A finger wipes it clear, and there is the character; then it is found on the lanterns of the lane.
local Lanterns = class("Games.Lanterns", Lesson.Game)

local rows, spacing, reach, enough = 5, 84, 90, 0.7  -- enough: the part that has to be wiped
local gap = 250

function Lanterns:OnWake()
    Lesson.Game.OnWake(self)
    self.window, self.row = self:The("Window"), self:The("Lanterns")
    self.lanterns = Copies(self.row, 4)
    self:The("Character"):GetComponent(Text).text = self.character
    self.mist = Copies(self:The("Mist"), rows * rows)
    for i, puff in ipairs(self.mist) do
        puff.localPosition = Vec3((i - 1) % rows - rows // 2, (i - 1) // rows - rows // 2, 0) * spacing
    end
    local touches = self.window:GetComponent(PointerEvents)
    touches.onDown:Add(function(event) self:Wipe(event.position) end, self)
    touches.onDrag:Add(function(event) self:Wipe(event.position) end, self)
end

function Lanterns:Wipe(pixel)
    if not self.request or self.request.answer then return end
    local finger = self.window:ToLocal(pixel)
    for i = #self.mist, 1, -1 do
        local puff = self.mist[i]
        if Distance(Vec2(puff.localPosition.x, puff.localPosition.y), finger) < reach then
            table.remove(self.mist, i)
            self:Start(function() Motion.Fade(puff, 0, 0.25) end)
            self.quietSince = Now()
        end
    end
    if #self.mist < rows * rows * (1 - enough) then self.request.answer = self.window end
end

function Lanterns:Tell()
    self:Await({ question = "窗户上都是雾。|用手擦一擦！", things = { self.window }, fits = function() return false end })
    for _, puff in ipairs(self.mist) do self:Start(function() Motion.Fade(puff, 0, 0.3) end) end
    self:WinStar(self.window)
    self:Say(self.character .. "！")
    for _, word in ipairs(Items(TheLesson.words)) do self:Say(word .. "的" .. self.character .. "。") break end
    Motion.Fade(self.window, 0)
    self.window:SetActive(false)
    for count = 3, 4 do self:Light(count) end
end

function Lanterns:Light(count)
    for i, character in ipairs(self:Mix(count)) do
        local lantern = self.lanterns[i]
        Label(lantern, character)
        lantern.localPosition = Vec3((i - (count + 1) / 2) * math.min(gap, 800 / count), i % 2 * -40, 0)
        self:Shine(lantern, false)
        self:Start(function() Motion.Appear(lantern) end)
    end
    local found = self:AwaitTap("天黑了。|点亮写着" .. self.character .. "的灯笼！", Named(self.lanterns, self.character))
    self:Shine(found, true)
    self:WinStar(found)
    self:Say(self.character .. "！")
    wait(0.5)
end

function Lanterns:Shine(lantern, isOn)
    lantern:Find("Glow"):SetActive(isOn)
    lantern:Find("Paper"):GetComponent(Image).color = Color(isOn and "#FFFFFF" or "#CFCBEA")
end

-- They sway in the evening wind.
function Lanterns:OnFrame()
    self.row.localAngles = Vec3(0, 0, math.sin(Now() * 1.4) * 1.5)
end
