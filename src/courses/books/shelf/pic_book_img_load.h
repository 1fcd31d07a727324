#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite_view.h"
#include "net/web_download.h"

// The pages of a picture book, each with its picture and its voice. A page whose picture can't be read is left out; one
// without a voice is silent.
struct PicBookPages {
    std::vector<Shared<Sprite>> sprites;
    std::vector<Shared<AudioClip>> clips;
    std::string videoBuffer;  // content of the film, if the book is an archive
};

// Keeps the latest archive in memory, in case the child reads that book again.
class PicBookDataMemoryCache {
public:
    static void Init(const std::string& book, const PicBookPages& pages);
    static const PicBookPages* Find(const std::string& book);
    static void Disposed();
    static void DeleteLocal();  // all books of this device, and the lists of them
};

// Loads the book that the child has picked from the shelf, and shows its pages: `movie_1` is the open page, `movie_2` the
// one that slides in.
//
// A book's folder has either plain files or an archive with a password that holds them: page_1.png and so on, title.mp3
// for the first page, v1.mp3 for the second, and video.mp4.
class PicBookImgLoad : public Component {
public:
    Ref<SpriteView> movie_1, movie_2;
    std::string path, video;  // the book's folder, and its film
    PicBookPages pages;

    int Count() const { return int(pages.sprites.size()); }
    float SecondPagePosition() const;  // distance from the open page at which the next one waits
    Task<bool> Load();            // false when there is nothing to show
    Task<bool> BringVideo();      // makes sure that the film is there as a file
    void DeleteVideo() const;     // if it was written from an archive
    void SetImgPage(int a, int b = -1);  // from 0; -1 shows nothing
    void DownLoadTexture(const std::string& url, std::function<void(Shared<Texture>)> result) { WebDownloadUtil::DownLoadTexture(*this, url, std::move(result)); }

};
