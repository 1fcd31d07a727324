#pragma once
#include "account/user_records.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The cups of the Pinyin course: one for each of its levels.
struct CupDal {
    static constexpr int kCount = 20;
    static std::string GetCupName(int cupId);
    static std::string GetCupIntro(int cupId);
    static void Show(SceneObject& cup, int cupId, bool isEarned);  // `cup` is a copy of "Prefabs/Cup/Cup"
};

// All cups on a panel for parents, with the child's own lit up.
class CupUI : public Component {
public:
    Ref<SceneObject> imgAllBtain, imgNoBtain;  // the open tab's look: all cups, or those still to be won
    Ref<SceneObject> scrollContent;
    Ref<SceneObject> cupPopup, imgCup;
    Ref<Text> textCupName, cupIntro, txtBtainCupNum;

    void OnClickAllBtain();
    void OnClickNoBtain();
    void OnClickItem(int cupId);
    void OnCloseItem() { cupPopup->SetActive(false); }
    void OnClickClose() { Destroy(object); }

    void OnEnable() override { Start(RequestData()); }

private:
    SC_PRIVATE;
    Task<> RequestData();
    void Binding(bool onlyMissing);
    void BuildItem(int cupId);
    const UserCupInfo* Earned(int cupId) const;

    std::vector<UserCupInfo> cupList;
};
