local Cloud = class("Lesson.Cloud", Component)
Cloud.way = 900
local clouds = 3  -- until all have gone

function Cloud:OnStart()
    self.object:GetComponent(Button).onClick:Add(function() self:Start(function() self:Leave() end) end, self)
end

function Cloud:Leave()
    if self.isGone then return end
    self.isGone = true
    local start = self.object.anchoredPosition
    for part = 0, 1, 0.04 do
        self.object.anchoredPosition = start + Vec2(self.way * part * part, 0)
        wait()
    end
    clouds = clouds - 1
    if clouds == 0 then LevelSceneHelper.CompleteStudy() end
    Destroy(self.object)
end
