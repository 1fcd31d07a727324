#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite_view.h"
#include "net/web_download.h"

// A picture book as it was read: a voice for each page, by their numbers. A page whose picture can't be read is left out; one
// without voice is silent.
struct PicBookPages {
    std::vector<Shared<Sprite>> sprites;
    std::vector<Shared<AudioClip>> clips;
    std::string videoBuffer;  // the film of an archive
};

// The archive that was read last, for who reads it once more.
class PicBookDataMemoryCache {
public:
    static void Init(const std::string& book, const PicBookPages& pages);
    static const PicBookPages* Find(const std::string& book);
    static void Disposed();
    static void DeleteLocal();  // all books of this device, and the lists of them
};

// Reads the book that the child has picked on the shelf, and shows its pages: `movie_1` is the page that is open, `movie_2` the one that
// comes.
//
// A book's folder has plain files, or an archive with a password that holds them: page_1.png and so on, title.mp3 for the first page,
// v1.mp3 for the second, and video.mp4.
class PicBookImgLoad : public Component {
public:
    Ref<SpriteView> movie_1, movie_2;
    std::string path, video;  // its folder, its film
    PicBookPages pages;

    int Count() const { return int(pages.sprites.size()); }
    float SecondPagePosition() const;  // how far beside the open page another one waits
    Task<bool> Load();            // false when there is nothing to show
    Task<bool> BringVideo();      // makes sure that the file is there
    void DeleteVideo() const;     // again, if it was made from an archive
    void SetImgPage(int a, int b = -1);  // from 0; -1 shows nothing
    void DownLoadTexture(const std::string& url, std::function<void(Shared<Texture>)> result) { WebDownloadUtil::DownLoadTexture(*this, url, std::move(result)); }

};
