-- Something has its place: above a box or in it, or on the third seat.
--
--   place 把球放到箱子上面！ ball gift up        up, down, left, right, in, or out: anywhere but in
--   place 小兔坐第三个位子！ rabbit 5 3            five seats, from the left
Games.place = "place"

local Place_ = class("Math.Place", Math.Game)
local spots = { up = Vec3(0, 122, 0), left = Vec3(-210, 0, 0), ["in"] = Vec3(0, 0, 0), right = Vec3(210, 0, 0), down = Vec3(0, -122, 0) }
local names, seat, fitting = { "up", "left", "in", "right", "down" }, 160, 0.84  -- fitting: the size of the piece in its place

function Place_:OnWake()
    Math.Game.OnWake(self)
    self.spots = Copies(self:The("Spots"), 5)
    self.piece, self.thing = self:The("Pieces"):Child(0), self:The("Thing")
end

function Place_:Round(words)
    local question, spec, what, where = words[1], words[2], words[3], words[4]
    local seats = tonumber(what)
    local count, right = seats or #names, {}
    self.thing:SetActive(seats == nil)
    if not seats then Show(self.thing, what, "Middle") self.thing:SetActive(true) end
    self.inside = not seats and self.spots[3]
    local shown = {}
    for i = 1, count do
        local spot = self.spots[i]
        spot.name = "Spot" .. i
        spot.localPosition = seats and Vec3((i - (count + 1) / 2) * seat, 0, 0) or spots[names[i]]
        spot:GetComponent(CanvasGroup).alpha = not seats and names[i] == "in" and 0 or 1  -- the thing itself shows where that is
        shown[i] = spot
        local name = seats and tostring(i) or names[i]
        right[spot] = where == name or where == "out" and name ~= "in"
    end
    Show(self.piece, spec, "Piece")
    self.piece.localPosition = self.piece:GetComponent("Story.Piece").home or self.piece.localPosition
    self.piece:SetLocalScale(Vec3(1, 1, 1))
    self:Appear(shown, 0.06)
    self:Appear({ self.piece })
    local _, spot = self:AwaitDrop(question, { self.piece }, shown, function(_, goal) return right[goal] end)
    self:Also(Motion.Grow, self.piece, fitting, 0.25)
    self:Carry(self.piece, spot.position, 0.25)
    self:WinStar(spot)
    self:Also(Motion.Hop, self.piece, 40)
    self:Say("放对啦！")
    List.Add(shown, self.piece)
    if not seats then List.Add(shown, self.thing) end
    self:Vanish(shown)
end

-- A child who should put a ball above a box also touches the box.
function Place_:Send(piece, spot)
    if spot == self.inside and not self.request.belongs(piece, spot) then return self:Also(Motion.Hop, self.thing, 30) end
    Story.Send(self, piece, spot)
end
