#pragma once
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"
#include "engine/ui/image.h"

// Pictures on servers. Each is fetched once and then read from the `ImageCache/` of the open course. Other classes use
// its files too, by `GetFileName`.
class AsyncImageBehaviour : public Component {
public:
    using SpriteCallback = std::function<void(Shared<Sprite>)>;
    using TextureCallback = std::function<void(Shared<Texture>)>;

    static AsyncImageBehaviour* Instance();  // kept across scenes
    static AsyncImageBehaviour* GetInstance() { return Instance(); }
    bool Init() const;  // makes the folder
    virtual std::string GetPath() const;
    static std::string GetFileName(const std::string& url);

    // Shows the built-in placeholder until the picture has arrived, and for good if it can't be had. The latest call
    // for an image counts, whichever picture comes first.
    void SetImage(const std::string& url, Image* image, const std::string& placeholderName = {});
    // These call back exactly once, with null when there is no such picture.
    Task<> SetImageBlock(std::string url, SpriteCallback callback);
    Task<> GetTexture2D(std::string url, TextureCallback callback);  // doesn't store the picture
    Task<> LoadSprite(std::string path, SpriteCallback callBack);    // a file on this device

private:
    SC_PRIVATE;
    Task<Shared<Texture>> Load(std::string url, bool keeps);
    Task<> Show(std::string url, Ref<Image> image, const Image* key, int request);

    std::map<const Image*, int> latestRequests;  // of images that still wait for their picture
    int requests = 0;
};

// The Pinyin course's, with a folder of its own. It is destroyed when the child leaves the course.
class AsyncImageBehaviourSpell : public AsyncImageBehaviour {
public:
    static AsyncImageBehaviourSpell* Instance();
    static AsyncImageBehaviourSpell* GetInstance() { return Instance(); }
    static void DestroyInstance();
    std::string GetPath() const override;
};
