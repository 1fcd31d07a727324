#pragma once
#include "courses/books/shelf/pic_book_item_list_manager.h"
#include "courses/books/shelf/pic_book_tag_list_manager.h"
#include "engine/audio/audio_source.h"

// The bookshelf of the home course: boards side by side, the best books first. While their pictures come, a panel shows how far that
// is. Whoever comes back finds the shelf as it was left, also without a network.
class PicBookItemManager : public Component {
public:
    Ref<PicBookTagListManager> tabs;
    Ref<ScrollView> scroll;
    Ref<AudioSource> player;         // its clip greets
    Shared<AudioClip> bg;            // music after that; none: the place has its own
    Shared<AudioClip> onclickItem;
    Ref<SceneObject> canvas;         // the panel
    Ref<Text> text;
    Ref<Image> slider;
    Ref<SceneObject> loading;        // until all covers are there
    Ref<SceneObject> cantTouchWhenAnimation;  // catches taps while a book opens

    void OnClick();  // back
    void OpenBook(const PicBookItemElement& book);

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> Greet();
    Task<> Open();
    Task<bool> WaitForPictures();
    void ShowDownloads();
    Task<> InitData();
    struct Books {
        int category;  // 0: the best of all
        std::vector<int> ids;
        std::vector<std::string> titles;
        Task<PicBookRequest::Sprites> covers;
    };
    TaskHandle AddBoard(Books books, const std::string& title, const Shared<Sprite>& head);
    void ReturnToPlace();

    Shared<PicBookRequest> request;
    float total_length = 0;
};

struct PicBookStaticCache {
    static inline bool PicBook_HelloWorld = false;  // the child comes back from a book, and needs no greeting
};
