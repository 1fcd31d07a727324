local Sun = class("Lesson.Sun", Component)

function Sun:ParamsLoaded(texts, objects)
    self.sun, self.card = objects.sun, objects.card
end

function Sun:OnStart()
    self.sun:GetComponent(Button).onClick:Add(function() self:Start(function() self:Turn() end) end, self)
end

function Sun:Turn()
    for angle = 0, 360, 15 do
        self.sun.localAngles = Vec3(0, 0, angle)
        wait()
    end
    self.card:SetActive(true)
    wait(1.5)
    LevelSceneHelper.CompleteRecognize()
end
