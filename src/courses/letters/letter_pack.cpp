/*
 * Builds the scene file for writing one letter: a few lines of XML that put a LetterScene into the
 * template of the course.
 */
#include "courses/letters/letter_pack.h"

#include <fmt/format.h>

#include "courses/letters/letter_strokes.h"

std::vector<ZippedFile> LetterSceneFiles(const std::string& letter, const std::string& bundle, LetterCourse course, const std::string& nextScene) {
    if (!HasLetterStrokes(letter)) throw std::runtime_error("no strokes for " + letter);
    auto scene = bundle.substr(0, bundle.find('.'));
    auto text = fmt::format(R"(<Scene>
  <Use template="Prefabs/Write/{}"><LetterScene letter="{}"{}/></Use>
</Scene>
)", course == LetterCourse::Pinyin ? "PinyinLetter" : "EnglishLetter", letter, nextScene.empty() ? "" : " next=\"" + nextScene + "\"");
    // A bundle with an ending becomes a folder: writescene_2.scene gives
    // resource_android/writescene_2.scene/writescene_2.xml, while scene_1 gives
    // resource_android/scene_1.xml.
    return {{scene == bundle ? "resource_android/" + scene + ".xml" : "resource_android/" + bundle + "/" + scene + ".xml", text}};
}
