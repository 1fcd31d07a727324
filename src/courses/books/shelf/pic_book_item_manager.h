#pragma once
#include "courses/books/shelf/pic_book_item_list_manager.h"
#include "courses/books/shelf/pic_book_tag_list_manager.h"
#include "engine/audio/audio_source.h"

// The bookshelf of the home course: boards side by side, the best books first. A panel shows the progress while pictures
// are downloaded. A child who comes back finds the shelf as it left it, even without a network.
class PicBookItemManager : public Component {
public:
    Ref<PicBookTagListManager> tabs;
    Ref<ScrollView> scroll;
    Ref<AudioSource> player;         // its own clip is the greeting
    Shared<AudioClip> bg;            // music after the greeting; none: the place has its own
    Shared<AudioClip> onclickItem;
    Ref<SceneObject> canvas;         // the progress panel
    Ref<Text> text;
    Ref<Image> slider;
    Ref<SceneObject> loading;        // shown until all covers are there
    Ref<SceneObject> cantTouchWhenAnimation;  // catches taps while a book opens

    void OnClick();  // leaves the shelf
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
