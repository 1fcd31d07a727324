/*
 * Recordings are plain files in two folders for each book, one for the new reading and one for the
 * kept reading. Keep moves files from the first to the second. Whether a book was finished is a
 * preference of its own, independent of the files.
 */
#include "courses/books/english/book_recordings.h"

#include "courses/english/main/english_lessons.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"

namespace {

std::string Folder(const char* name, int book) { return Folders::Persistent() + "/" + name + std::to_string(book) + "/"; }
std::string KeyOf(int book) { return "finishWord" + std::to_string(book); }

template <class F> int CountWhile(int pages, F has) {
    // Stops at the first gap: with pages 0, 1 and 3 recorded, the result is 2.
    int page = 0;
    while (page < pages && has(page)) ++page;
    return page;
}

}  // namespace

// The folder names are built from the parameter, because the member of the same name is
// initialized last.
BookRecordings::BookRecordings(int book) : newFolder(Folder("BookRecordTemp", book)), keptFolder(Folder("BookRecord", book)), book(book) {}

bool BookRecordings::HasNew(int page) const { return FileExists(NewPath(page)); }
bool BookRecordings::HasKept(int page) const { return FileExists(KeptPath(page)); }
int BookRecordings::CountNew(int pages) const {
    return CountWhile(pages, [this](int page) { return HasNew(page); });
}
int BookRecordings::CountKept(int pages) const {
    return CountWhile(pages, [this](int page) { return HasKept(page); });
}

void BookRecordings::DeleteNewReading() const { (void)DeleteTree(newFolder); }
void BookRecordings::DeleteNew(int page) const { (void)DeleteTree(NewPath(page)); }

Result<> BookRecordings::Keep(int pages) const {
    if (auto made = MakeFolders(keptFolder); !made) return made;
    // A page without a new recording keeps its old one. If a move fails, the pages before it are
    // already kept and the others remain in the new folder, so a later call can carry on.
    for (int page = 0; page < pages; ++page)
        if (HasNew(page))
            if (auto moved = MoveFile(NewPath(page), KeptPath(page)); !moved) return moved;
    return {};
}
void BookRecordings::DeleteAll() const {
    (void)DeleteTree(keptFolder);
    DeleteNewReading();  // there may be a later reading that the child didn't keep
    // The mark isn't a file in either folder, so it has to be cleared separately.
    SetFinished(false);
}

bool BookRecordings::IsFinished() const { return Preferences::GetInt(KeyOf(book)) == 1; }
void BookRecordings::SetFinished(bool isFinished) const { Preferences::SetInt(KeyOf(book), isFinished); }

bool HasReadAloud() {
    for (int book = 1; book <= int(std::size(kEnglishLessons)); ++book)
        if (BookRecordings(book).IsFinished()) return true;
    return false;
}
