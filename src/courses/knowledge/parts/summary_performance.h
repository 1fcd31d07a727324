#pragma once
#include "courses/knowledge/parts/part_content.h"
#include "courses/knowledge/parts/performance.h"
#include "engine/ui/image.h"

// Repeats what there was to learn: for each card a rocket comes up with its picture, a voice talks about it, and the
// child launches it. The rockets gather in the sky.
class SummaryPerformance : public IPerformance {
public:
    void OnClick();  // the launch button
    bool IsReady() const { return m_canTouch; }

    void OnDisable() override;

private:
    SC_PRIVATE;
    const char* Name() const override { return "summary"; }
    Task<bool> Load() override;
    Task<> Perform(bool again) override;
    void Complete() override { completePanel->InitGameset(); }

    Task<> Say(std::string name, Shared<AudioClip> clip);  // and waits for its end
    void HideRockets();
    Task<> BringCard(int card);
    Task<> Launch(int card);
    Task<> ShowPicture(Ref<Image> place, std::string url);

    Ref<KeyframePlayer> summary_pool, summary_launch_button;  // where rockets come up
    std::vector<Ref<KeyframePlayer>> summary_rocket;          // each with a "Character", whose "hz" carries the picture
    std::vector<Shared<AudioClip>> other;                     // 0: a rocket comes, 1: it is lit, 2: off it goes, 3: what to do

    SummaryModel model;
    bool m_canTouch = false;
    Async<> launched;
};
