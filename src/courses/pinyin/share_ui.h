#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// Shows the cup of a Pinyin level with the child who has won it, ready to be shared as a picture.
class ShareUI : public Component {
public:
    Ref<SceneObject> btnQQ, btnQZone, btnWeixin, btnWxtimeline, btnClose;
    Ref<SceneObject> panelTool;       // contains the share buttons; hidden in the picture
    Ref<SceneObject> spriteLevelPic;  // a copy of "Prefabs/Cup/Cup"
    Ref<SceneObject> stars;           // one child object for each star that can be won
    Ref<Image> imgPortrait;
    Ref<Text> textNickname, textLevelIntro;
    Shared<Texture> screenShot;       // the latest picture

    void OnClickQQ() { GeneratePic("shareImageToQQ"); }
    void OnClickQZone() { GeneratePic("shareImageToQQZone"); }
    void OnClickWeixin() { GeneratePic("ShowShareWxFriend"); }
    void OnClickWxtimeline() { GeneratePic("ShowShareWxCircle"); }
    void OnClickClose() { GoNextScene(); }
    void GoNextScene();

    // Called by the host with the result of sharing.
    void ShareSucessCallBack(const std::string& type);
    void ShareFailCallBack(const std::string& type);

    void OnStart() override;

private:
    SC_PRIVATE;
    void GeneratePic(const char* hostCall) { Start(TakeAndShare(hostCall)); }
    Task<> TakeAndShare(std::string hostCall);
    void ShowTools(bool shown);
};
