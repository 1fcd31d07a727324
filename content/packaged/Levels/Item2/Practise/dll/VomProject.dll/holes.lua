-- The child tickles whoever holds up the character of the day. Nobody hurries: they wait until the right one is found.
use "story"

local Holes = class("Holes", Story)

local rounds = {  -- what the hamsters hold up, by hole
    { [2] = "口", [4] = "人" },
    { [1] = "人", [3] = "大", [4] = "口" },
    { [2] = "手", [3] = "口", [5] = "人" },
    { [1] = "口", [2] = "日", [4] = "人", [5] = "大" },
}

function Holes:OnWake() self.holes = List.Shuffle(self:All("Holes")) end

function Holes:Tell()
    for number, signs in ipairs(rounds) do
        local right
        self.hints = {}
        self.early = {}  -- whoever was touched before has changed its sign
        for hole, character in pairs(signs) do
            local hamster = self:LookOut(hole, character)
            if character == "口" then right = hamster else self.hints[hamster.name] = "这是" .. character .. "。" end
        end
        self:AwaitTap(number == 1 and "小仓鼠拿着字卡。|谁有口字？点一点！" or "口在哪里？", { right })
        wait(0.7)
        for hole in pairs(signs) do self:Also(Motion.GoBy, self:The("Hamster" .. hole), Vec3(0, -240, 0), 0.3) end
        wait(0.5)
    end
    self:WonAll()
    self:Say("口字都找到啦！")
end

function Holes:LookOut(hole, character)
    local window = self.holes[hole]:Find("Window")
    local hamster = window:Child(0)
    hamster.name = "Hamster" .. hole
    hamster:Find("Sign/Character"):GetComponent(Text).text = character
    self:Start(function()
        wait(hole * 0.12)
        self:Sound("tap", 1 + hole * 0.1)
        Motion.GoBy(hamster, Vec3(0, 240, 0), 0.45)
    end)
    return hamster
end
