-- The guests need doors of their size. When all sit down, the lesson's film begins.
use "story"

local Cinema = class("Cinema", Story)

Cinema.hints = { Elephant = "太小了，进不去！", Dog = "这个门不合适。", Mouse = "小老鼠走小门。" }

local doors = { Elephant = "BigDoor", Dog = "MiddleDoor", Mouse = "SmallDoor" }

function Cinema:Tell()
    local guests = self:All("Guests")
    local question = "今天看电影！|谁走大门，谁走小门？送他们进去！"
    while #guests > 0 do
        local guest, door = self:AwaitDrop(question, guests, self:All("Doors"), function(guest, door) return doors[guest.name] == door.name end)
        List.Remove(guests, guest)
        self:Enter(guest, door)
        question = guest.name == "Elephant" and "大象走大门！|下一个！" or "请进！|还有谁？"
    end
    self:WonAll()
    self:Say("都坐好啦！电影开始！")
end

function Cinema:Enter(guest, door)
    guest.position = door.position
    self:Also(Motion.Fade, guest, 0, 0.6)
    Motion.Grow(guest, 0.6, 0.6)
    guest:SetActive(false)
end

function Cinema:End() LevelSceneHelper.LoadVideo("lesson.mp4", true) end
