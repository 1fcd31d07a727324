use "motion"

-- Tells something with Vom and Zorp, who come with <Use template="story/Friends"/>. This is how films are told:
--
--   local Growing = class("Growing", Tale)      -- <FilmScene/><Growing/> on the canvas of film.xml
--   function Growing:Tell()
--       self:Say("小树喝水。")
--       Motion.Grow(self:The("Tree"), 2, 3)
--   end
--
-- `Tell` is a task, and the film ends when it does.
local Tale = class("Tale", Component)

-- Whether the voice of the transition is still announcing the scene.
local function isAnnounced()
    local voice = Find("LoadingAudioDub")
    return voice ~= nil and voice:GetComponent(AudioSource):IsPlaying()
end

function Tale:OnStart()
    if self.object:GetComponent(FilmScene) then
        for _, place in ipairs(self.object:GetComponentsBelow(Place)) do place:ClearGround() end
    end
    self.vom, self.zorp = self:The("Vom"), self:The("Zorp")
    self.voice = self:The("Voice"):GetComponent(AudioSource)
    self.sounds = self:The("Sounds"):GetComponent(AudioSource)
    for _, figure in ipairs { self.vom, self.zorp } do
        local view = figure:Find("Figure"):GetComponent(ArmatureView)
        view.onComplete:Add(function() view:Play("idle") end, self)
    end
    self:Start(function()
        wait(0.4)
        while isAnnounced() do wait() end
        self:Tell()
        self:End()
    end)
end

function Tale:End() self.object:GetComponent(FilmScene):End() end

-- An object of the scene by its name, and all children of one.
function Tale:The(name) return self.object:FindBelow(name) or error("the scene has no " .. name, 2) end
function Tale:All(name) return self:The(name):Children() end

-- Runs a task beside the story.
function Tale:Also(task, ...)
    local arguments = { ... }
    self:Start(function() task(table.unpack(arguments)) end)
end

function Tale:Figure(figure, animation, times) figure:Find("Figure"):GetComponent(ArmatureView):Play(animation, times or 1) end

-- Vom speaks; the story goes on meanwhile.
function Tale:Speak(text)
    local clip = Load(text, AudioClip)  -- what has no recording is read aloud
    self.voice:Play(clip)
    self:Figure(self.vom, "talk")
    return clip and clip:Length() or 0
end

-- Vom speaks, and the story waits for the end.
function Tale:Say(text) wait(self:Speak(text) + 0.15) end

function Tale:Sound(name, pitch)
    self.sounds.pitch = pitch or 1
    self.sounds:Play(Load("sounds/" .. name, AudioClip))
end
