-- Things go into baskets by what they have in common.
--
--   sort 水果放一起，动物放一起！ apple=apple,banana,pear cat=cat,dog,rabbit
Games.sort = "sort"

local Sort = class("Math.Sort", Math.Game)
local most, step = 8, 128

function Sort:OnWake()
    Math.Game.OnWake(self)
    self.pieces, self.baskets = Copies(self:The("Pieces"), most), Copies(self:The("Baskets"), 3)
end
function Sort:CountStars()
    local stars = 0
    for _, words in ipairs(self.rounds) do stars = stars + #words - 1 end
    return stars
end

function Sort:Round(words)
    local count, pieces, baskets, left = #words - 1, {}, {}, {}
    for i = 1, count do
        local label, things = words[i + 1]:match("^(.-)=(.+)$")
        local basket = self.baskets[i]
        Show(basket, label, "Basket" .. i)
        local width = math.min(800 / count, 350)
        basket:SetSize(Vec2(width - 20, basket:Size().y))
        basket.localPosition = Vec3((i - (count + 1) / 2) * width, 0, 0)
        baskets[i], left[i] = basket, 0
        for _, spec in ipairs(Split(things, ",")) do
            local piece = self.pieces[#pieces + 1]
            Show(piece, spec, "Thing" .. i .. "_" .. left[i])
            List.Add(pieces, piece)
            left[i] = left[i] + 1
        end
    end
    self:Scatter(pieces)
    self:Appear(baskets, 0.08)
    self:AppearInRow(pieces, 0.06)
    local waiting = List.Copy(pieces)
    while #waiting > 0 do
        local piece, basket = self:Await({ question = words[1], things = waiting, goals = baskets, isQuiet = #waiting < #pieces,
            belongs = function(piece, basket) return piece.name:match("%d+") == basket.name:match("%d+") end })
        List.Remove(waiting, piece)
        local number = tonumber(basket.name:match("%d+"))
        left[number] = left[number] - 1
        self:Put(piece, basket, left[number])
        if left[number] == 0 then self:WinStar(basket) end
    end
    self:Say("分好啦！")
    for _, basket in ipairs(baskets) do List.Add(pieces, basket) end
    self:Vanish(pieces)
end

function Sort:Scatter(pieces)
    local order = List.Shuffle(List.Copy(pieces))
    for i, piece in ipairs(order) do
        piece:SetLocalScale(Vec3(1, 1, 1))
        piece.localPosition = Vec3((i - (#order + 1) / 2) * math.min(step, 800 / #order), i % 2 == 0 and 26 or -20, 0)
        piece:GetComponent("Story.Piece").home = piece.localPosition
    end
end

-- A touch of a basket doesn't bring it anything, not even the last thing.
function Sort:Send(piece) Story.Send(self, piece) end

function Sort:Put(piece, basket, place)
    local scale = self:Unit()
    self:Sound("wood")
    self:Also(Motion.Pulse, basket)
    self:Also(self.Bring, self, piece, basket.position + Vec3((place - 1) * 66 * scale, 52 * scale, 0), 0.3)
    self:Also(Motion.Grow, piece, 0.62, 0.15)
end
