#pragma once
#include "courses/films/film_player.h"
#include "courses/films/video_library_items.h"

// A film that can be chosen from a list.
struct ListedVideo {
    std::string name, image, address;
};

// Plays a list of films over and over, and skips those that can't be played. A rest never interrupts a film, but may
// begin before each one: the frame is `Undisturbed`.
class VideoListPlayer : public FilmPlayer {
public:
    Ref<SceneObject> RscrollContent;  // of the list

    void RActionChoose(int index);  // plays a video; ignores an index outside the list

protected:
    SC_PRIVATE;
    // Where the items of the list stand, from the upper left corner of its content, which grows with them.
    struct ListLayout {
        const char* item;  // template
        Vec2 anchor, first, step;
        Vec2 contentSize;  // without the steps between items
    };
    void SetVideos(std::vector<ListedVideo> list, const ListLayout& layout);
    virtual void Chosen() {}  // another film begins
    void Hear(MediaEvent event) override;

    std::vector<ListedVideo> videos;
    std::vector<Ref<VideoLibraryItem>> LItemList;
    int playIndex = -1;

private:
    void Play(int index);
    void PlayNext();
    void LetRestBegin();

    int failures = 0;  // videos in a row that didn't play to their end
};

// Replaces the children of `content` with `count` new items.
std::vector<Ref<VideoLibraryItem>> FillVideoItems(SceneObject& content, const std::string& original, int count,
                                                  const std::function<void(VideoLibraryItem& item, int index)>& show);
void SelectVideoItem(const std::vector<Ref<VideoLibraryItem>>& items, int chosen);
