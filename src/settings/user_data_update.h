#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The head of the literacy report: who the child is, and how far it has come.
class UserDataUpdate : public Component {
public:
    void UpdateData();
    void UpdateProcess(float value);  // levels that are done

    void OnBackBtn();  // to the settings

    void OnStart() override;

private:
    SC_PRIVATE;
    Ref<Image> imgHead, process;
    Ref<Text> speedOfProgress, textProgress, textName, textGoldCoin;
};
