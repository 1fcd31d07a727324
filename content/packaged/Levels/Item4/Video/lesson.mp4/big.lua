use "tale"

-- Zorp wants to be big. The boy shows how one writes that: a person who holds out both arms.
local Big = class("Big", Tale)

function Big:Tell()
    local zorp, elephant, boy = self.zorp, self:The("Elephant"), self:The("Boy")
    self:Say("小佐普想变大。")
    self:Figure(zorp, "greet")
    self:Sound("whoosh", 0.7)
    Motion.Grow(zorp, 2.4, 0.8)
    wait(0.5)
    self:Also(Motion.Grow, zorp, 1, 0.3)
    self:Sound("wrong")
    self:Figure(zorp, "sad")
    self:Say("哎呀，又变小了。")

    self:Also(Motion.Go, zorp, Vec3(380, zorp.localPosition.y, 0), 1.2, 50)
    self:Also(Motion.Go, elephant, Vec3(-60, -40, 0), 2.2)
    self:Say("看，谁来了？大象！")
    wait(0.8)
    self:Stamp(elephant)
    self:Say("大象真大！")
    self:Also(Motion.Go, elephant, Vec3(-1100, -40, 0), 2.5)
    wait(1.2)

    self:Also(Motion.Go, boy, Vec3(0, -70, 0), 1.2, 30)
    self:Say("小朋友也会变大。")
    self:Spread()
    self:Say("张开两只手，大！")
    self:Become()
end

function Big:Stamp(animal)
    for _ = 1, 2 do
        Motion.Hop(animal, 34, 0.4)
        self:Sound("tap", 0.5)
        self:Also(Motion.Shake, self.zorp, 6, 0.3)
    end
end

function Big:Spread()
    self:Sound("whoosh")
    self:The("Boy"):SetActive(false)
    Motion.Appear(self:The("Wide"), 0.5)
end

function Big:Become()
    local character = self:The("Character")
    self:Also(Motion.Fade, self:The("Wide"), 0, 1)
    self:Also(Motion.Appear, character, 0.8)
    self:Sound("cheer")
    wait(0.8)
    self:Say("大！这就是大字。")
    self:Also(Motion.Pulse, character, 0.25, 0.8)
    self:Figure(self.vom, "cheer", 2)
    self:Figure(self.zorp, "cheer", 2)
    self:Say("大！大！大！")
    wait(0.6)
end
