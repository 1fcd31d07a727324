#pragma once
#include "engine/prelude.h"

// A child's recordings of a book that it reads aloud: the new reading, page by page, and the one it has kept. Pages count from 0.
class BookRecordings {
public:
    explicit BookRecordings(int book);

    static std::string NameOf(int page) { return "p" + std::to_string(page); }
    std::string NewPath(int page) const { return newFolder + NameOf(page) + ".wav"; }
    std::string KeptPath(int page) const { return keptFolder + NameOf(page) + ".wav"; }
    bool HasNew(int page) const;
    bool HasKept(int page) const;
    // How many pages are recorded without a gap, from the first one on.
    int CountNew(int pages) const;
    int CountKept(int pages) const;

    void DeleteNewReading() const;
    void DeleteNew(int page) const;
    // Replaces the kept reading with the new one, page by page, so that no page is ever without a recording, even when
    // the disk is full.
    Result<> Keep(int pages) const;
    void DeleteAll() const;

    // Whether the child has read the whole book aloud at least once.
    bool IsFinished() const;
    void SetFinished(bool isFinished) const;

    const std::string newFolder, keptFolder;  // end in "/"

private:
    int book;
};

bool HasReadAloud();  // any of the books
