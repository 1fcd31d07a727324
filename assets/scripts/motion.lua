-- How things move in a story. Hops, shakes and pulses add to whatever else moves a thing, so a child may tap as fast as it
-- likes: in the end everything stands where it belongs.
Motion = {}

-- Calls `change` in each frame with the share of the time that has passed, from 0 to 1.
function Motion.Over(seconds, change)
    local start, part = Now(), 0
    while part < 1 do
        wait()
        part = math.min((Now() - start) / seconds, 1)
        change(part)
    end
end

function Motion.Ease(part) return part * (2 - part) end

-- Up and down again.
function Motion.Hop(thing, height, seconds)
    local done = 0
    Motion.Over(seconds or 0.4, function(part)
        local lift = (height or 50) * math.sin(part * math.pi)
        thing.localPosition = thing.localPosition + Vec3(0, lift - done, 0)
        done = lift
    end)
end

-- Swings to both sides, less and less.
function Motion.Shake(thing, degrees, seconds)
    local done = 0
    Motion.Over(seconds or 0.5, function(part)
        local angle = (degrees or 12) * math.sin(part * 4 * math.pi) * (1 - part)
        thing.localAngles = thing.localAngles + Vec3(0, 0, angle - done)
        done = angle
    end)
end

-- Swells and comes back.
function Motion.Pulse(thing, amount, seconds)
    local done = 1
    Motion.Over(seconds or 0.4, function(part)
        local size = 1 + (amount or 0.15) * math.sin(part * math.pi)
        thing:SetLocalScale(thing.localScale * (size / done))
        done = size
    end)
end

-- Moves a thing to a point of its parent, in an arc of this height.
function Motion.Go(thing, place, seconds, bow)
    local start = thing.localPosition
    Motion.Over(seconds or 0.6, function(part)
        local way = Motion.Ease(part)
        thing.localPosition = start + (place - start) * way + Vec3(0, (bow or 0) * math.sin(way * math.pi), 0)
    end)
end
function Motion.GoBy(thing, way, seconds, bow) Motion.Go(thing, thing.localPosition + way, seconds, bow) end

function Motion.Turn(thing, degrees, seconds)
    local start = thing.localAngles.z
    Motion.Over(seconds or 0.5, function(part)
        thing.localAngles = Vec3(0, 0, start + (degrees - start) * Motion.Ease(part))
    end)
end

function Motion.Grow(thing, size, seconds)
    local start = thing.localScale.x
    Motion.Over(seconds or 0.4, function(part)
        local now = start + (size - start) * Motion.Ease(part)
        thing:SetLocalScale(Vec3(now, now, 1))
    end)
end

-- Comes out of nothing, a little too large at first.
function Motion.Appear(thing, seconds)
    local done = 0.01
    thing:SetLocalScale(thing.localScale * done)
    thing:SetActive(true)
    Motion.Over(seconds or 0.4, function(part)
        local size = math.max(part + 0.35 * math.sin(part * math.pi), 0.01)
        thing:SetLocalScale(thing.localScale * (size / done))
        done = size
    end)
end

function Motion.Fade(thing, alpha, seconds)
    local group = thing:GetComponent(CanvasGroup) or thing:AddComponent(CanvasGroup)
    local start = group.alpha
    Motion.Over(seconds or 0.3, function(part) group.alpha = start + (alpha - start) * part end)
end
