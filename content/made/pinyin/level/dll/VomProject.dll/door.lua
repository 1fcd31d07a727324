-- A magic door has three locks. Each says a sound, and opens by the key with its letter; then the friend comes out.
local Door = class("Pinyin.Door", Lesson.Game)
Door.stars = 3
Door.question = "用%s的钥匙！"

local gap = 200

function Door:OnWake()
    Lesson.Game.OnWake(self)
    self.door, self.locks, self.keys = self:The("Door"), Copies(self:The("Locks"), self.stars), Copies(self:The("Keys"), 3)
    for i, lock in ipairs(self.locks) do lock.localPosition = Vec3((i - 2) * 76, 0, 0) end
    for i, key in ipairs(self.keys) do
        key.localPosition = Vec3((i - 2) * gap, 0, 0)
        key:SetActive(false)
    end
    self:The("Friend"):GetComponent(Image).sprite = Load("pictures/" .. self.friendPicture, Sprite)
end

function Door:Tell()
    self.opening = self.friendName .. "在门后面！门上有三把锁。"
    for round = 1, self.stars do
        local item = self:SignOf(round)
        self:Deal(self.keys, item)
        local key = self:AwaitDrop(self:QuestionOf(round), self.keys, { self.door }, function(piece) return piece.name == item end)
        key:SetActive(false)
        key.localPosition = key:GetComponent("Story.Piece").home
        self:WinStar(self.door)
        self.locks[round]:Find("Closed"):SetActive(false)
        self.locks[round]:Find("Open"):SetActive(true)
        self:Praise(item)
    end
    for _, key in ipairs(self.keys) do key:SetActive(false) end
    self:Sound("cheer")
    Motion.Over(0.8, function(part) self:The("Leaf"):SetLocalScale(Vec3(1 - 0.92 * Motion.Ease(part), 1, 1)) end)
    self:Start(function() Motion.Grow(self:The("Friend"), 1.5, 0.6) end)
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Say("门开了！" .. self.friendName .. "，你好！")
end
