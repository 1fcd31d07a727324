#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The cup of a Pinyin level with the child who has won it, to be sent to friends as it shows.
class ShareUI : public Component {
public:
    Ref<SceneObject> btnQQ, btnQZone, btnWeixin, btnWxtimeline, btnClose;
    Ref<SceneObject> panelTool;       // has the buttons to share, and is on no picture
    Ref<SceneObject> spriteLevelPic;  // a copy of "Prefabs/Cup/Cup"
    Ref<SceneObject> stars;           // one below it for each that can be won
    Ref<Image> imgPortrait;
    Ref<Text> textNickname, textLevelIntro;
    Shared<Texture> screenShot;       // the latest picture

    void OnClickQQ() { GeneratePic("shareImageToQQ"); }
    void OnClickQZone() { GeneratePic("shareImageToQQZone"); }
    void OnClickWeixin() { GeneratePic("ShowShareWxFriend"); }
    void OnClickWxtimeline() { GeneratePic("ShowShareWxCircle"); }
    void OnClickClose() { GoNextScene(); }
    void GoNextScene();

    // What the host says of a share.
    void ShareSucessCallBack(const std::string& type);
    void ShareFailCallBack(const std::string& type);

    void OnStart() override;

private:
    SC_PRIVATE;
    void GeneratePic(const char* hostCall) { Start(TakeAndShare(hostCall)); }
    Task<> TakeAndShare(std::string hostCall);
    void ShowTools(bool shown);
};
