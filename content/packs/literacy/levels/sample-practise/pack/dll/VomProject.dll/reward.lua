-- Shows what the child has found, until it wants to go on.
local Reward = class("Practise.Reward", Component)
Reward.character = ""
Reward.rays = SceneObject
Reward.voice = AudioSource

function Reward:OnStart() self.voice:Play(Load("你找到了三个" .. self.character .. "！", AudioClip)) end

function Reward:OnFrame() self.rays.localAngles = Vec3(0, 0, Now() * 20 % 360) end

function Reward:Leave() LoadingCtrl.getInstance():GoBack() end
