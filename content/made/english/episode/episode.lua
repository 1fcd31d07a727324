use "tale"

local Episode = class("Episode", Tale)
Episode.steps = TextAsset  -- a line each; content/data/english/episodes.tsv explains them

local gap = 350

local acts = {}
acts["+"] = function(self, name)
    local things = self:The("Things")
    local thing = things:Child(0)
    if thing:IsActive() then thing = Clone(thing, things) end
    thing:GetComponent(Image).sprite = Load("pictures/" .. name, Sprite)
    thing.name = name
    local all = things:Children()
    for i, each in ipairs(all) do each.localPosition = Vec3((i - (#all + 1) / 2) * gap, 0, 0) end
    self:Sound("whoosh")
    Motion.Appear(thing)
end
acts["*"] = function(self, name)
    self:Sound("right")
    Motion.Hop(self:The(name), 90, 0.6)
end
acts["~"] = function(self, name)
    self:Sound("wrong")
    Motion.Shake(self:The(name), 14, 0.8)
end
acts["-"] = function(self, name)
    self:Sound("cheer")
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Also(Motion.GoBy, self:The(name), Vec3(120, 700, 0), 3.5)  -- while the voice talks about it
end

function Episode:Tell()
    for step in self.steps.text:gmatch("[^\n]+") do
        local act, zorps = acts[step:sub(1, 1)], step:match("^zorp: (.+)")
        if act then
            act(self, step:sub(2))
        elseif zorps then
            self.voice.pitch = 1.35
            self:Figure(self.zorp, "talk", 1)
            local words = Load(zorps, AudioClip)
            self.voice:Play(words)
            wait(words:Length() / self.voice.pitch + 0.2)
            self.voice.pitch = 1
        else
            self:Say(step)
        end
    end
    wait(0.5)
end
