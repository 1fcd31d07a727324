/*
 * Fills pack records from server replies and lists the fields that the catalogue files hold. Every
 * derived JsonMap here first runs ResInfo's, which takes the common keys, and then sets ids, and
 * for levels the kind, from keys of its own; the order matters wherever both write ResId. Reset
 * and SetBuiltIn change what the device is said to have, and leave saving to the caller.
 */
#include "content/pack_records.h"

#include "base/json_data_converter.h"
#include "engine/prelude.h"

// The fields of the catalogue files, in their order.
#define PACK_FIELDS                                                                                                    \
    ResId, LevelId, ModuleName, Version, LevelFile, SizeByte, LocalVersion, DownloadErrNum, SavePath, DownloadStatus, \
        IsUnZiped, UpdateLevel, IsNoBgDownload, PreLevelFile

SC_RECORD(ResInfo, PackageId, PACK_FIELDS)
SC_CLASS(LevelResInfo, ResInfo, ResType, GenericId)
SC_CLASS(GenericResInfo, ResInfo, GenericId)
SC_CLASS(SideResInfo, ResInfo, GenericId)
SC_CLASS(ExamplePackageinfo, ResInfo)
SC_CLASS(BookResInfo, ResInfo, GenericId, huiben_id)
SC_CLASS(ModuleResInfo, ResInfo)
SC_CLASS(ExamResInfo, ResInfo, ResType)
SC_CLASS(ThemeResInfo, ResInfo, CategoryId, BundleVersion, InBundle)

SC_RECORD(EnglishResInfo, PACK_FIELDS)
SC_CLASS(EnglishLevelResInfo, EnglishResInfo, ResType)
SC_CLASS(EnglishModuleResInfo, EnglishResInfo)

SC_RECORD(MathResInfo, PACK_FIELDS)
SC_CLASS(MathLevelResInfo, MathResInfo, ResType)
SC_CLASS(MathModuleResInfo, MathResInfo)

// The Pinyin catalogue has no `WaitVerify`, so that a complete download is number 2 there.
static const ValueType kSpellStatus{
    Kind::Enum,
    [](void* status, const Value& v) {
        // Numbers out of range go to the nearest end: -1 gives WaitDownload, 7 becomes 2 and so
        // DownloadComplete. When writing, DownloadComplete, which is 3 in memory, goes out as
        // min(3, 2) = 2.
        auto number = std::clamp<int64_t>(ToInt(v), 0, 2);
        *static_cast<DownloadStatus*>(status) = number == 2 ? DownloadStatus::DownloadComplete : DownloadStatus(number);
    },
    [](const void* status, Value& v) { v = std::min(int(*static_cast<const DownloadStatus*>(status)), 2); },
    &typeid(DownloadStatus)};

// Written out by hand because DownloadStatus needs kSpellStatus instead of the enum's usual
// conversion. The field stands between two SC_EACH lists to keep its place in the order.
template <> struct engine::Describe<LocalLevelResInfo> {
    using Self = LocalLevelResInfo;
    static void Fill(TypeBuilder& b) {
        DescribeClass<Self, void>(b.type);
        SC_EACH(SC_MEMBER, ResId, Version, LevelId, ResType, LevelFile, LocalVersion)
        DownloadStatus Self::*status = &Self::DownloadStatus;
        // Takes the member pointer's bits as the field's byte offset, which holds only where the
        // ABI stores it that way; bit_cast at least refuses to compile if the sizes differ.
        b.AddField("DownloadStatus", kSpellStatus, std::bit_cast<std::ptrdiff_t>(status), false);
        SC_EACH(SC_MEMBER, DownloadErrNum, IsUnZiped, UpdateLevel, IsNoBgDownload)
    }
};
static Registrar SC_REGISTRAR{Registrar::Use::Class, "LocalLevelResInfo", &Describe<LocalLevelResInfo>::Fill,
                              &typeid(LocalLevelResInfo)};

namespace {

std::string TextOf(const Json& reply, const char* key) { return JsonDataConverter::GetString(reply, key); }
int NumberOf(const Json& reply, const char* key) { return JsonDataConverter::GetInt(reply, key, 0); }

// The server's words for the kinds of packs. Any other word means the first kind.
template <class Kind> struct KindWord {
    const char* word;
    Kind kind;
};
constexpr KindWord<LevelResType> kLiteracyKinds[] = {
    {"video", LevelResType::Video},   {"write", LevelResType::Write},    {"practise", LevelResType::Practise},
    {"common", LevelResType::Common}, {"know", LevelResType::Recognize}, {"learn", LevelResType::Study},
};
constexpr KindWord<EnglishLevelResType> kEnglishKinds[] = {{"video", EnglishLevelResType::Video},
                                                           {"card", EnglishLevelResType::Card},
                                                           {"read_game", EnglishLevelResType::Read}};
constexpr KindWord<LevelResType> kMathKinds[] = {{"video", LevelResType::Video}};
constexpr KindWord<LevelResTypeSpell> kSpellKinds[] = {
    {"pin", LevelResTypeSpell::Spell},   {"write", LevelResTypeSpell::Write}, {"read", LevelResTypeSpell::Read},
    {"video", LevelResTypeSpell::Video}, {"test", LevelResTypeSpell::Exam},
};

// Compares whole words, case included, and falls back to Game, not None. "card" is Card with
// kEnglishKinds but Game with kMathKinds, so a new server word needs a row in its table to be told
// apart.
template <class Kind, size_t N> Kind KindOf(const Json& reply, const KindWord<Kind> (&words)[N]) {
    auto type = TextOf(reply, "type");
    for (auto& [word, kind] : words)
        if (type == word) return kind;
    return Kind::Game;
}

// Has to run after ResInfo::JsonMap, which would otherwise replace this ResId with the reply's
// item_id.
void TakeLevelKeys(ResInfo& pack, const Json& reply) {
    pack.ResId = TextOf(reply, "res_id");
    pack.LevelId = NumberOf(reply, "scene_id");
}

}  // namespace

// Leaves the fields about this device alone, such as LocalVersion and DownloadStatus. LevelId
// isn't set here either, so each override has to do it.
void ResInfo::JsonMap(const Json& reply) {
    PackageId = NumberOf(reply, "package_id");
    ResId = TextOf(reply, "item_id");
    Version = TextOf(reply, "ver");
    LevelFile = TextOf(reply, "file");
    SizeByte = NumberOf(reply, "size_byte");
}

// Changes just the three fields that Before keeps in pack_deletion.cpp, so Restore can undo it; a
// further field reset here has to be added there.
void ResInfo::Reset() {
    // The member hides the enum of the same name, hence the leading colons.
    DownloadStatus = ::DownloadStatus::WaitDownload;
    IsUnZiped = false;
    IsNoBgDownload = true;
}
// Makes IsReady() true, so DownloadStep returns at once and UnzipStep finds no work unless
// UpdateLevel is set.
void ResInfo::SetBuiltIn() {
    LocalVersion = "1.0";
    DownloadStatus = ::DownloadStatus::DownloadComplete;
    IsUnZiped = true;
}

// ---------- Packs of levels

void LevelResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    TakeLevelKeys(*this, reply);
    ResType = KindOf(reply, kLiteracyKinds);
    GenericId = NumberOf(reply, "library_id");
}
void EnglishLevelResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    TakeLevelKeys(*this, reply);
    ResType = KindOf(reply, kEnglishKinds);
}
void MathLevelResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    TakeLevelKeys(*this, reply);
    ResType = KindOf(reply, kMathKinds);
}
void LocalLevelResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    TakeLevelKeys(*this, reply);
    ResType = KindOf(reply, kSpellKinds);
}

// DownloadStep::ShowPanel puts this between the level and the activity: level 3 of kind Write
// gives "第3关写一写资源正在下载中..." when the step has no Msg.
std::string LevelResInfo::GetItemName() const {
    switch (ResType) {
        case LevelResType::Video:
        case LevelResType::Recognize: return "认一认资源";
        case LevelResType::Write: return "写一写资源";
        case LevelResType::Practise: return "练一练资源";
        case LevelResType::Study: return "学一学资源";
        default: return "资源";
    }
}
std::string EnglishLevelResInfo::GetItemName() const {
    switch (ResType) {
        case EnglishLevelResType::Video: return "教学资源";
        case EnglishLevelResType::Card: return "卡片资源";
        case EnglishLevelResType::Read: return "跟读资源";
        default: return "练习资源";
    }
}
std::string MathLevelResInfo::GetItemName() const { return ResType == LevelResType::Video ? "动画资源" : "游戏资源"; }
std::string LocalLevelResInfo::GetItemName() const {
    switch (ResType) {
        case LevelResTypeSpell::Game: return "故事场景资源";
        case LevelResTypeSpell::Spell: return "拼一拼场景资源";
        case LevelResTypeSpell::Write: return "写一写场景资源";
        case LevelResTypeSpell::Read: return "读一读场景资源";
        case LevelResTypeSpell::Video: return "动画资源";
        case LevelResTypeSpell::Exam: return "同步测试场景资源";
        default: return "资源";
    }
}

// ---------- Packs of single modules

void GenericResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    // One number serves as all three ids: a library_id of 12 gives GenericId 12, LevelId 12 and
    // ResId "12".
    GenericId = LevelId = NumberOf(reply, "library_id");
    ResId = std::to_string(GenericId);
}
void SideResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    // The same key is read as text and as a number, so both getters have to cope with the form the
    // server sends.
    ResId = TextOf(reply, "radical_id");
    LevelId = NumberOf(reply, "radical_id");
    GenericId = NumberOf(reply, "library_id");
}
void ExamplePackageinfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    ResId = TextOf(reply, "category_id");
    LevelId = NumberOf(reply, "category_id");
}
void BookResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    huiben_id = LevelId = NumberOf(reply, "huiben_id");
    ResId = std::to_string(huiben_id);
}
void ModuleResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    LevelId = NumberOf(reply, "item_id");
}
// Repeats ModuleResInfo's mapping because this type derives from its course's record instead; the
// Math one does too, so a change belongs in all three.
void EnglishModuleResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    LevelId = NumberOf(reply, "item_id");
}
void MathModuleResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    LevelId = NumberOf(reply, "item_id");
}
void ThemeResInfo::JsonMap(const Json& reply) {
    ResInfo::JsonMap(reply);
    ResId = TextOf(reply, "package_id");
    // LevelId holds the category here, so themes of one category share it, and ResId has to tell
    // them apart.
    CategoryId = LevelId = NumberOf(reply, "category_id");
    BundleVersion = TextOf(reply, "framework_ver");
}
