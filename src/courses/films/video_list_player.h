#pragma once
#include "courses/films/film_player.h"
#include "courses/films/video_library_items.h"

// A film that can be chosen from a list.
struct ListedVideo {
    std::string name, image, address;
};

// Plays a list of films one after another, again and again. A film that can't be played leads to the next one, and a rest
// interrupts none of them, but may begin before each: the frame is `Undisturbed`.
class VideoListPlayer : public FilmPlayer {
public:
    Ref<SceneObject> RscrollContent;  // of the list

    void RActionChoose(int index);  // a video; what is past the list is ignored

protected:
    SC_PRIVATE;
    // Where the items of the list stand: from the upper left corner of its content, which is as long as they are.
    struct ListLayout {
        const char* item;  // template
        Vec2 anchor, first, step;
        Vec2 contentSize;  // besides the steps
    };
    void SetVideos(std::vector<ListedVideo> list, const ListLayout& layout);
    virtual void Chosen() {}  // another film begins
    void Hear(MediaEvent event) override;

    std::vector<ListedVideo> videos;
    std::vector<Ref<VideoLibraryItem>> LItemList;
    int playIndex = -1;

private:
    void PlayNext();
    void LetRestBegin();

    int failures = 0;  // videos in a row that couldn't be played
};

// Makes an item for each of `count` things below `content`, in place of what was there.
std::vector<Ref<VideoLibraryItem>> FillVideoItems(SceneObject& content, const std::string& original, int count,
                                                  const std::function<void(VideoLibraryItem& item, int index)>& show);
void SelectVideoItem(const std::vector<Ref<VideoLibraryItem>>& items, int chosen);
