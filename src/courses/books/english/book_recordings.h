#pragma once
#include "engine/prelude.h"

// A child reads a book aloud: what it has recorded so far, and the reading of this book that it keeps. Pages count from 0.
class BookRecordings {
public:
    explicit BookRecordings(int book);

    static std::string NameOf(int page) { return "p" + std::to_string(page); }
    std::string NewPath(int page) const { return newFolder + NameOf(page) + ".wav"; }
    std::string KeptPath(int page) const { return keptFolder + NameOf(page) + ".wav"; }
    bool HasNew(int page) const;
    bool HasKept(int page) const;
    // Of the pages from the first one on, how many there are without a gap.
    int CountNew(int pages) const;
    int CountKept(int pages) const;

    void BeginAnew() const;  // what isn't kept goes
    void DeleteNew(int page) const;
    // The new reading takes the place of the old one, page by page: no page is ever without a recording, however full the disk is.
    Result<> Keep(int pages) const;
    void DeleteAll() const;

    // The child has read all of it once.
    bool IsFinished() const;
    void SetFinished(bool isFinished) const;

    const std::string newFolder, keptFolder;  // end in "/"

private:
    int book;
};

bool HasReadAloud();  // any of the books
