/*
 * Draws one cell of the character grid and reports taps on it. SetItemData can be called again and
 * again on the same cell, so it sets every part to shown or hidden each time. The character's
 * picture follows later through ShowWord.
 */
#include "courses/literacy/characters/chinese_dictionary_item.h"

#include "courses/literacy/characters/character_pictures.h"
#include "engine/gfx/glyph_picture.h"
#include "engine/scene/resources.h"

SC_CLASS(ChineseDictionaryItem, Component, img, wordImg, selectImg, indexImg, skipImg, unMasterImg, indexTxt, OnClickItem)

void ChineseDictionaryItem::SetItemData(const ChineseDictionaryData& data, const Look& look) {
    dictData = data;
    // RowMarker puts "!!" into the word and the row's number into levelId, which is why levelId is
    // printed below.
    bool isMarker = data.word == "!!";
    auto icon = IconOf(data, look.isMaster);
    img->object->SetActive(!isMarker);
    indexImg->SetActive(isMarker);
    selectImg->object->SetActive(!isMarker && look.studiedWord > 0 && data.wordId == look.studiedWord);
    skipImg->SetActive(!isMarker && icon == CharacterIcon::Skipped);
    unMasterImg->SetActive(!isMarker && icon == CharacterIcon::ToRepeat);
    // Hidden until its picture is there, so that a reused cell doesn't show the character it had
    // before.
    wordImg->object->SetActive(false);
    if (isMarker) {
        indexTxt->text = std::to_string(data.levelId);
        return;
    }
    img->sprite = Load<Sprite>(PathOf(icon));
    Start(ShowWord());
}

// Scrolling may put another character into the cell before the picture has loaded.
Task<> ChineseDictionaryItem::ShowWord() {
    std::string word = dictData.word;
    auto picture = co_await LoadCharacter(PictureOf(word));
    if (word != dictData.word) co_return;
    wordImg->sprite = picture;
    wordImg->object->SetActive(picture);
}

void ChineseDictionaryItem::OnClickItem() {
    // Entries without a positive word id don't react to taps.
    if (ItemAction && dictData.wordId > 0) ItemAction(*this);
}
