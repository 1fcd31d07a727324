/*
 * Holds the fixed record of each course and the session currently attached to it. Shared code
 * picks a record by type, by the running package or through currentAppType, and then asks it for
 * hosts, preference keys and the session. Sessions live in a separate table indexed by type, so
 * the records stay constant while SetSession swaps what Session returns.
 */
#include "base/course.h"

#include "base/app_const.h"
#include "base/preference_keys.h"
#include "engine/system/device.h"

AppType currentAppType = AppType::Chinese;

namespace {

// Rows must follow the order of AppType, because CourseOf uses the type as an index.
const Course kCourses[] = {
    // type              name         from-app   package                folder      main scene
    {AppType::Chinese,   "chinese",   "shizi",   "com.dru.app.chinese", "",         "MainScene"},
    {AppType::Spell,     "pinyin",    "pinyin",  "com.dru.pinying",     "PinYin/",  "SpellMainScene"},
    {AppType::English,   "english",   "english", "com.dru.app.english", "english/", "EnglishMainSceneNew"},
    {AppType::Math,      "math",      "shuxue",  "com.dru.app.math",    "math/",    "MathMainScene"},
    {AppType::Knowledge, "knowledge", "zhishi",  "com.belvar.org",      "",         "BookList-ver2"},
};

CourseSession nobody;
// Slots are never null: until SetSession is called, a course shares `nobody`, which reports user
// "0" and no login.
CourseSession* sessions[std::size(kCourses)] = {&nobody, &nobody, &nobody, &nobody, &nobody};

// Pinyin keys that don't follow the rule.
constexpr std::pair<const char*, const char*> kSpellExceptions[] = {
    {UserDefaultKey::Auditing, UserDefaultKeySpell::Auditing},
    {UserDefaultKey::ShareAppUrl, UserDefaultKeySpell::ShareAppUrl},
    {UserDefaultKey::ShareAppImage, UserDefaultKeySpell::ShareAppImage},
    {UserDefaultKey::ShareAppTitle, UserDefaultKeySpell::ShareAppTitle},
    {UserDefaultKey::ShareAppDescription, UserDefaultKeySpell::ShareAppDescription},
};

}  // namespace

const Course& CourseOf(AppType type) { return kCourses[std::clamp(int(type), 0, int(std::size(kCourses)) - 1)]; }


const Course& HomeCourse() {
    for (auto& course : kCourses)
        if (course.packageName == Device::Get().packageName) return course;
    // An unlisted package name is treated as the maths edition.
    return CourseOf(AppType::Math);
}

const Course& AccountCourse() {
    auto& home = HomeCourse();
    return home.type == AppType::Knowledge ? CourseOf(AppType::Chinese) : home;
}

std::string Course::ApiHost() const {
    switch (type) {
        case AppType::Spell: return AppConstSpell::ApiHost;
        case AppType::English: return EnglishAppConst::ApiHost;
        case AppType::Math: return MathAppConst::ApiHost;
        case AppType::Knowledge: return KnowledgeAppConst::ApiHost;
        default: return AppConst::ApiHost;
    }
}

std::string Course::Key(std::string_view literacyKey) const {
    // English and Math drop a leading "k" before adding their prefix, so "kLimit" becomes
    // "EN_Limit". Knowledge keeps it: "KL_kLimit". Changing these rules would orphan values
    // already stored.
    auto withoutK = literacyKey.starts_with('k') ? literacyKey.substr(1) : literacyKey;
    switch (type) {
        case AppType::English: return "EN_" + std::string(withoutK);
        case AppType::Math: return "Math_" + std::string(withoutK);
        case AppType::Knowledge: return "KL_" + std::string(literacyKey);
        case AppType::Spell:
            for (auto& [literacy, spell] : kSpellExceptions)
                if (literacyKey == literacy) return spell;
            return std::string(literacyKey) + "_Spell";
        default: return std::string(literacyKey);
    }
}

CourseSession& Course::Session() const { return *sessions[int(type)]; }
// Null detaches the session. The pointer isn't owned, so a session must be detached before it is
// destroyed.
void Course::SetSession(CourseSession* session) const { sessions[int(type)] = session ? session : &nobody; }
