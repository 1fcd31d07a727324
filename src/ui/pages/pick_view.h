#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/text.h"
#include "ui/pages/page_snap.h"

// The wheel on which a child's age is chosen, from 1 at the top to 10. A voice says the age that it shows. It starts at
// 5, or at the page that `SetPageIndex` has set before its first frame.
class pickView : public PageSnap {
public:
    pickView() : PageSnap(true) { currentPageIndex = 4; }

    const std::string& AgeIndex() const { return ageIndex; }
    void ChangeColor(int tag);  // highlights a label, by number from 0, and says its age

    void OnWake() override;
    void OnStart() override;
    void OnDrag(const PointerEvent&) override;

protected:
    void TurnTo(int page, float dragged) override;

private:
    SC_PRIVATE;
    Ref<AudioSource> audioPlayer;
    std::vector<Ref<Text>> textList;
    std::string ageIndex = "5";
    int highlighted = -1;
};
