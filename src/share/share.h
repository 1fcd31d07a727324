#pragma once
#include "engine/prelude.h"

// Lets a parent send a link or a poster: a small panel with a button for each app, which hands it to the host.
//
//   GetOrAdd<Share>()->ShowShareImageUI(object, poster);
class Share : public Component {
public:
    void ShowShareUrlUI(SceneObject* parent, const std::string& url, const std::string& title, const std::string& description,
                        const std::string& thumbImageUrl);
    void ShowShareImageUI(SceneObject* parent, const std::string& path);  // of a picture on this device

    // Without the panel. The type is 1 for a link, 2 for a picture.
    static void wxpyShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                  const std::string& shareDescription, const std::string& shareThumbImageUrl);
    static void wxpyqShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                   const std::string& shareDescription, const std::string& shareThumbImageUrl);
    static void QQShareBtnClick(int shareingType, const std::string& shareUrl, const std::string& shareTitle,
                                const std::string& shareDescription, const std::string& shareThumbImageUrl);

    void wxpyBtnClick();
    void wxpyqBtnClick();
    void qqBtnClick();
    void chooseBtnClick();  // closes it

    Ref<SceneObject> shareUI;  // the panel, from its first use on
    std::string shareUrl, shareTitle, shareDescription, shareThumbImageUrl;
    int shareingType = 0;

protected:
    SC_PRIVATE;
    virtual const char* Template() const;
};

// The same with the panel of the English books.
class BookShare : public Share {
protected:
    const char* Template() const override;
};
