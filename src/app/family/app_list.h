#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"
#include "engine/video/video_player.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

// Another app by the same maker, as the server describes it. All addresses may be empty.
struct AppListInfo {
    int appId = 0;
    std::string name, image, intro;
    int status = 0;  // 1: there are screenshots and a download, perhaps a video, too
    std::string file_url, video_url, ios_download_url, android_download_url;
    int app_state = 0;  // 1: the family has it already
    std::string package_name;
    std::vector<std::string> images1, images2, images3;  // screenshots for phones, tall phones and tablets

    void JsonMap(const Json& reply);
};

class AppListDal {
public:
    using Callback = std::function<void(bool ok, const std::string& message, const std::vector<AppListInfo>& apps)>;
    Task<> GetList(Callback callback);
};

// Shows the family the maker's other apps: a card for each, which can open screenshots or a video. The layout is 1559
// wide; the screen shows its left end, and the rest by scrolling.
class AppListUi : public Component {
public:
    Ref<SceneObject> MainCanvs, rectViewport, AppContent, MainPage, ImgPage, Title_img;
    Ref<SceneObject> hint;  // says why there are no cards
    Ref<VomCommom::PageView> pageView;
    Ref<PageControl> pageControl;
    Ref<VideoPlayer> Vp;

    std::vector<AppListInfo> appListInfos;
    std::vector<std::string> ImgUrl_List;  // of the open app
    int Img_Length = 0;
    AppListDal appListDal;

    void OnClick();  // for all buttons, told apart by their names
    void ImgsInit(int Obj_index);
    void VideoInit(int index);
    void GoAppDownload(int down_index, const std::string& package_name, const std::string& and_url,
                       const std::string& ios_url);
    void Adaptation();
    void pageChanged(int index);
    void OnFinish(VideoPlayer* Vp);

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowCards(const std::vector<AppListInfo>& apps);
    void ShowButtons(SceneObject& card, const AppListInfo& app);
    void OpenDetail();
    void CloseDetail();
    Task<> CountDownload(int appId);
};
