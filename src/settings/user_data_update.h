#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The head of the literacy report: the child and its progress.
class UserDataUpdate : public Component {
public:
    void UpdateData();
    void UpdateProcess(float value);  // number of finished levels

    void OnBackBtn();  // back to the settings

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<Image> imgHead, process;
    Ref<Text> speedOfProgress, textProgress, textName, textGoldCoin;
};
