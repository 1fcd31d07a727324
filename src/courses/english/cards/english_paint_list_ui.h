#pragma once
#include "content/list_service.h"
#include "courses/cards/card_list.h"

// A category of word cards, and a word card. `ItemId` of a card is also the number of its pack.
struct EngLishPaintCategoryInfo {
    std::string CategoryName, ActiveImage, InActiveImage, Audio;
    int ItemId = 0;
    void JsonMap(const Json&);
    int Key() const { return ItemId; }
};
struct EnglishPaintInfo {
    std::string PaintName;
    int CategoryId = 0;
    std::string Image;
    int ItemId = 0;
    void JsonMap(const Json&);
    int Key() const { return ItemId; }
};

class PaintCategoryService : public ListService<EngLishPaintCategoryInfo>, public Service<PaintCategoryService> {
public:
    PaintCategoryService() : ListService(AppType::English, "PaintCategory") {}
};
class PaintListService : public ListService<EnglishPaintInfo>, public Service<PaintListService> {
public:
    PaintListService() : ListService(AppType::English, "Paint") {}
};

// A category in the column, which speaks its name when tapped.
class EnglishPaintListMenu : public Component {
public:
    Ref<Image> imgMenu;
    Ref<SceneObject> chosen;
    std::function<void(int categoryId)> actionClick;
    std::shared_ptr<EngLishPaintCategoryInfo> categoryInfo;

    void Select(int selectId);
    void ClickMenu();
};

// The word cards by category. A tap opens a card's scene, a picture to colour.
class EnglishPaintListUI : public CardList {
public:
    EnglishPaintListUI();
    void ActionClickMenu(int selectId);

protected:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    void BuildColumn();
    void BuildGrid();

    Ref<SceneObject> scrollMenuContent;
    Ref<AudioSource> audioDub;  // speaks the names of categories
    std::vector<Ref<EnglishPaintListMenu>> menuList;
    int selectCategoryId = 0;
};

// Opens the scene of a card, and leads back from it.
class EnglishPaintSceneHelper {
public:
    static inline int LevelId = 0;

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();
    static void ActionReset();
    static void Complete() { ActionBack(); }
};
