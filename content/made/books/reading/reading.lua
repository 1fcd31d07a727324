use "tale"

-- Vom reads page after page, and Zorp dances at the end.
local Reading = class("Reading", Tale)
Reading.lesson = TextAsset

-- The next page comes in from the right. A friend who is in its picture doesn't also stand beside it.
function Reading:TurnTo(page)
    page:SetActive(true)
    self.vom:SetActive(not page:Find("vom"))
    self.zorp:SetActive(not page:Find("zorp"))
    if page.name == "Page1" then return end
    page.localPosition = Vec3(1280, 0, 0)
    self:Sound("paper")
    Motion.Go(page, Vec3(0, 0, 0), 0.5, 0)
end

function Reading:Tell()
    local pages, number = self:All("Pages"), 0
    for sentence in self.lesson.text:gmatch("[^\n]+") do
        number = number + 1
        self:TurnTo(pages[number])
        self:Say(sentence)
        wait(0.5)
    end
    self:Sound("cheer")
    self:Figure(self.vom, "cheer")
    self:Figure(self.zorp, "dance")
    wait(1.4)
end
