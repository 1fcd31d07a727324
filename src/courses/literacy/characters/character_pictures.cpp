/*
 * Turns a character's record and the skip list into an icon, and the icon into the path of its
 * picture.
 */
#include "courses/literacy/characters/character_pictures.h"

#include "progress/characters/chinese_skip_service.h"

CharacterIcon IconOf(const ChineseDictionaryData& data, bool isMaster) {
    // The skip list goes first, so a skipped character looks skipped whatever its status is.
    if (ChineseSkipService::getInstance().Has(data.wordId)) return CharacterIcon::Skipped;
    if (data.status == ChineseDictionaryUserInfo::New) return CharacterIcon::New;
    return data.status == ChineseDictionaryUserInfo::Met && isMaster ? CharacterIcon::ToRepeat : CharacterIcon::Learned;
}

const char* PathOf(CharacterIcon icon) {
    // Indexed by CharacterIcon, so both orders must match: ToRepeat is 1 and gives "un_master".
    constexpr const char* kPaths[] = {"Sprites/ChineseNew/un_study", "Sprites/ChineseNew/un_master", "Sprites/ChineseNew/study",
                                      "Sprites/ChineseNew/skip"};
    return kPaths[int(icon)];
}
