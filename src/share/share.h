#pragma once
#include "engine/prelude.h"
#include "share/poster.h"

// Lets a parent send a link or a picture: a small panel with a button for each way, which passes it to the host. Only
// the host knows whether it was sent.
//
//   GetOrAdd<Share>()->SharePoster(object, {PosterKind::MathLevel, levelId, file});
class Share : public Component {
public:
    // `parent` covers the screen. The panel is made once, below the first `parent`.
    void ShowShareUrlUI(SceneObject* parent, const std::string& url, const std::string& title, const std::string& description,
                        const std::string& thumbImageUrl);
    void ShowShareImageUI(SceneObject* parent, const std::string& path);  // shares a picture on this device

    // Makes the poster, then shows the panel, or a message if there can't be a poster. Further calls are ignored meanwhile.
    void SharePoster(SceneObject* parent, PosterOrder order);

    // These share without the panel. The type is 1 for a link, 2 for a picture.
    static void wxpyShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                  const std::string& shareDescription, const std::string& shareThumbImageUrl);
    static void wxpyqShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                   const std::string& shareDescription, const std::string& shareThumbImageUrl);
    static void QQShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                const std::string& shareDescription, const std::string& shareThumbImageUrl);

    void wxpyBtnClick();
    void wxpyqBtnClick();
    void qqBtnClick();
    void chooseBtnClick();  // closes the panel

    Ref<SceneObject> shareUI;  // the panel, once it has been used
    std::string shareUrl, shareTitle, shareDescription, shareThumbImageUrl;
    int shareingType = 0;

protected:
    virtual const char* Template() const { return "Prefabs/Share/Share"; }

private:
    SC_PRIVATE;
    void Show(SceneObject* parent);
    Task<> MakeAndShow(Ref<SceneObject> parent, PosterOrder order);

    TaskHandle making;
};

// The same with the English books' panel.
class BookShare : public Share {
protected:
    const char* Template() const override { return "EnglishPrefabs/EnglishBookList/tipsbgclera"; }
};
