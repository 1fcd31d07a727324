-- Counts the taps on a star; every third one is praised.
local StarCounter = class("Samples.StarCounter", Component)
StarCounter.taps = 0

function StarCounter:ParamsLoaded(texts, objects)
    self.texts = texts
    self.star = objects.star
    self.label = objects.count:GetComponent(Text)
end

function StarCounter:OnStart()
    self.label.text = self.texts.question
    self.star:GetComponent(Button).onClick:Add(function() self:CountTap() end, self)
end

function StarCounter:CountTap()
    self.taps = self.taps + 1
    self.label.text = tostring(self.taps)
    if self.taps % 3 == 0 then self:Start(function() self:Praise() end) end
end

function StarCounter:Praise()
    self.label.text = self.texts.praise
    for angle = 0, 360, 15 do
        self.star.localAngles = Vec3(0, 0, angle)
        wait()
    end
    self.label.text = self.texts.question
end
