-- Zorp is hungry, but only for cookies with one character. With each of them it grows a little rounder.
local Cookies = class("Games.Cookies", Lesson.Game)
Cookies.stars = 5

local places = { { -390, 56 }, { -222, 72 }, { 222, 72 }, { 390, 56 }, { -302, -98 }, { 302, -98 } }

function Cookies:OnWake()
    Lesson.Game.OnWake(self)
    self.cookies = Copies(self:The("Cookies"), #places)
    for i, cookie in ipairs(self.cookies) do cookie.localPosition = Vec3(places[i][1], places[i][2], 0) end
    self:Bake()
end

-- Every other one has the character, wherever it lies.
function Cookies:Bake()
    for i, cookie in ipairs(List.Shuffle(List.Copy(self.cookies))) do
        self:Show(cookie, i % 2 == 0 and self.character or self:Other(self.character))
    end
end

function Cookies:Tell()
    for bite = 1, self.stars do
        local question = bite == 1 and "佐普饿了。|它想吃" or "它还想吃"
        local cookie = self:AwaitDrop(question .. "有" .. self.called .. "字的饼干！", self.cookies, { self.zorp },
            function(piece) return piece.name == self.character end)
        self:WinStar(self.zorp)
        cookie:SetActive(false)
        self:Figure(self.zorp, "cheer")
        self:Start(function() Motion.Grow(self.zorp, 1 + 0.06 * bite, 0.3) end)
        self:Say(self.called .. "！饼干真好吃！")
        if bite < self.stars then self:Replace(cookie) end
    end
end

-- Replaces a cookie by one with another character. When no right one is left, all are new.
function Cookies:Replace(cookie)
    self:Show(cookie, self:Other(self.character))
    cookie.localPosition = cookie:GetComponent("Story.Piece").home
    local isOver = #Named(self.cookies, self.character) == 0
    if isOver then self:Bake() end
    for _, new in ipairs(isOver and self.cookies or { cookie }) do self:Also(Motion.Appear, new) end
end
