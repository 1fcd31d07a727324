#pragma once
#include "base/course.h"
#include "content/record_file.h"
#include "engine/core/task.h"
#include "engine/io/files.h"
#include "net/api_reply.h"

// How often the child's speech for one page or question was judged today.
struct EvaluationCountList {
    int scene_id = 0;  // the lesson
    int sn = 0;        // the page, from 1; servers may number pages differently
    int umbern = 0;    // how often
    void JsonMap(const Json& reply);
};

// Where the counts of one kind are kept: a folder in the course's config folder, and the calls of its server.
struct DailyCountsRow {
    AppType course;
    const char* folder;    // "FollowTalk/"
    const char* listPath;  // "v1/game/api-count"
    const char* savePath;
};

// Limits what a child may do only a few times a day, page by page. A count is saved at once; the servers get it when
// the game ends, or else the next time. If both know a page, the higher count holds.
//
//   auto counts = Make<DailyCounts>(kSentences);
//   counts->Start(counts->Merge());
//   if (counts->Of(lesson, page) < 2) counts->Raise(lesson, page, pages);
class DailyCounts : public Object {
public:
    explicit DailyCounts(const DailyCountsRow& row);

    int Of(int lesson, int page) const;             // pages count from 0
    void Raise(int lesson, int page, int pages);    // by one; `pages` is the number of pages in the lesson
    Task<bool> Merge();                             // merges with the servers, and sends them what they lack
    Task<Result<std::string>> Send(int lesson);     // returns the server's text

    const std::string& Path() const { return file.Path(); }

private:
    EvaluationCountList* Find(int lesson, int page) const;
    EvaluationCountList& Need(int lesson, int page);
    void ForgetOtherDays() const;

    const DailyCountsRow& row;
    const std::string userId, day;
    mutable RecordFile<EvaluationCountList> file;
};
