-- A bus that takes people only. The animals wave it good-bye.
use "story"

local Bus = class("Bus", Story)

Bus.hints = { Cat = "这是小猫，不是人。", Dog = "这是小狗，不是人。", Rabbit = "这是小兔子，不是人。" }

function Bus:OnWake() self:ChangePlaces(self:All("Stop")) end

function Bus:Tell()
    self.bus = self:The("Bus")
    self:Also(Motion.Go, self.bus, Vec3(0, self.bus.localPosition.y, 0), 2)
    local people = { self:The("Girl"), self:The("Grandma"), self:The("Boy") }
    local question = "滴滴！汽车来啦！只有人可以上车。|哪一个是人？点一点！"
    for seat = 1, 3 do
        local person = self:AwaitTap(question, people)
        List.Remove(people, person)
        self:Board(person, self:The("Window" .. seat))
        question = seat == 1 and "人，请上车！|还有谁是人？" or "两个人上车了！|还有一个人，在哪里？"
    end
    self:WonAll()
    self:Leave()
end

function Bus:Board(person, window)
    local start = person.position
    self:Also(Motion.Grow, person, 0.6, 0.5)
    Motion.Over(0.5, function(part) person.position = start + (window.position - start) * Motion.Ease(part) end)
    person:SetActive(false)
    local rider = window:Find("Rider")
    rider:GetComponent(Image).sprite = person:GetComponent(Image).sprite
    rider:SetActive(true)
    self:Also(Motion.Hop, self.bus, 14, 0.3)
end

function Bus:Leave()
    self:Say("三个人都上车啦！")
    self:Also(Motion.GoBy, self.bus, Vec3(-1500, 0, 0), 3)
    for _, name in ipairs { "Cat", "Dog", "Rabbit" } do
        self:Also(Motion.Hop, self:The(name), 50)
    end
    self:Say("再见！再见！")
end
