-- Shows the letters of a lesson and its first words.
local Poster = class("Poster", Component)

Poster.lesson = TextAsset  -- the time of day and the letters, and then a word and its picture in each line

function Poster:OnStart()
    local lines = self.lesson.text:gmatch("[^\n]+")
    local tint, letters = lines():match("(%S+) (.+)")
    self.object:FindBelow("Place"):GetComponent(Place):SetTint(tint)
    self.object:FindBelow("Letters"):GetComponent(Text).text = letters
    for _, card in ipairs(self.object:FindBelow("Cards"):Children()) do
        local picture = (lines() or ""):match("\t(.+)")
        card:SetActive(picture ~= nil)
        if picture then card:Find("Picture"):GetComponent(Image).sprite = Load("pictures/" .. picture, Sprite) end
    end
end
