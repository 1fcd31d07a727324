-- Sand lies on a character. The child rubs it free; then crabs run off with signs, and the child catches the right one.
local Sand = class("Games.Sand", Lesson.Game)
Sand.hint = "我是%s！"

local lanes, edges, speed, faster = { 50, -75, -200 }, { 270, 270, 180 }, 60, 22  -- the lowest lane lies between Vom and Zorp

function Sand:OnWake()
    Lesson.Game.OnWake(self)
    self.pit, self.crabs = self:The("Pit"), Copies(self:The("Crabs"), self:InStep(3, 3, 4, 5))
    self.sand, self.ways = self:Cover(self:The("Grains")), {}
    self:The("Character"):GetComponent(Text).text = self.character
    for i, crab in ipairs(self.crabs) do
        self.ways[crab] = i % 2 == 0 and 1 or -1
        crab.localPosition = Vec3((i - (#self.crabs + 1) / 2) * 110, lanes[(i - 1) % #lanes + 1], 0)
    end
end

function Sand:Tell()
    self:AwaitWiped("沙子下面有什么？|用手擦一擦！", self.pit, self.sand)
    self:WinStar(self.pit)
    self:Introduce()
    Motion.Grow(self.pit, 0.01, 0.3)
    self.pit:SetActive(false)
    for round = 2, self.stars do
        local question = (round == 2 and "小螃蟹把字拿走了！|" or "") .. "抓住" .. self.called .. "！"
        local crab = self:AwaitTap(question, self:Deal(self.crabs, self.character))
        self:WinStar(crab)
        self:Say("抓到" .. self.called .. "啦！")
    end
end

-- The crabs run to and fro, sideways.
function Sand:OnFrame()
    for i, crab in ipairs(self.crabs) do
        local place = crab.localPosition
        if math.abs(place.x) > edges[(i - 1) % #edges + 1] then self.ways[crab] = place.x > 0 and -1 or 1 end
        crab.localPosition = place + Vec3(self.ways[crab] * (speed + faster * self.step + i * 7) * Delta(), 0, 0)
        crab:Find("Crab").localAngles = Vec3(0, 0, 7 * math.sin(Now() * 12 + i))
    end
end
