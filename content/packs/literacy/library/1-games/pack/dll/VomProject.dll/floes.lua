-- The ice has broken, and with it a character. The child pushes the floes together, and a penguin slides home over them.
local Floes = class("Games.Floes", Lesson.Game)
Floes.stars = 4

local side, places = 156, { { -330, 66 }, { 330, 66 }, { -330, -100 }, { 330, -100 } }
local colors = { "#C4E9FF", "#BDEFC9", "#DFCDFF", "#FFE3A3" }  -- for children, and characters whose parts look alike

function Floes:OnWake()
    Lesson.Game.OnWake(self)
    self.gaps, self.floes = Copies(self:The("Gaps"), self.stars), Copies(self:The("Floes"), self.stars)
    local order = List.Shuffle { 1, 2, 3, 4 }
    for i, gap in ipairs(self.gaps) do
        gap.localPosition = Vec3((i - 1) % 2 - 0.5, 0.5 - (i - 1) // 2, 0) * side
        self.floes[i].localPosition = Vec3(places[order[i]][1], places[order[i]][2], 0)
        for _, part in ipairs { gap, self.floes[i] } do
            part:GetComponentBelow(RoundedBox).color = Color(colors[i])
            part:FindBelow("Character").localPosition = -gap.localPosition
            part:FindBelow("Character"):GetComponent(Text).text = self.character
        end
    end
    self:The("Shadow"):GetComponent(Text).text = self.character
    self:The("Shadow"):SetActive(self.step < 3)
end

function Floes:Tell()
    local floes, gaps = List.Copy(self.floes), List.Copy(self.gaps)
    while #floes > 0 do
        local floe, gap = self:AwaitDrop(#floes == 4 and "冰裂开了，小企鹅回不了家！|把冰拼起来！" or "再拼一块！", floes, gaps,
            function(piece, goal) return self:GoalOf(piece) == goal end)
        List.Remove(floes, floe)
        List.Remove(gaps, gap)
        floe:SetActive(false)
        gap:GetComponent(CanvasGroup).alpha = 1
        gap:FindBelow("Character"):SetActive(true)
        self:Sound("wood", 1.5)
        self:WinStar(gap)
        wait(0.2)
    end
    self:Introduce()
    self:Slide()
end

function Floes:Slide()
    local penguin = self:The("Penguin")
    self:Sound("whoosh")
    self:Also(Motion.Turn, penguin, -360, 1.4)
    Motion.Go(penguin, self:The("Friend").localPosition, 1.4, 70)
    self:Say("谢谢你！")
end

-- A tap sends a floe to its gap.
function Floes:GoalOf(floe) return self.gaps[List.IndexOf(self.floes, floe)] end

-- A floe that doesn't fit spins round.
function Floes:Refuse(floe) Motion.Turn(floe, 360, 0.4) floe.localAngles = Vec3() end
