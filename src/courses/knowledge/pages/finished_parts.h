#pragma once
#include "content/record_file.h"
#include "courses/knowledge/pages/records.h"
#include "progress/child_service.h"

struct FinishedPart {
    int album_id = 0, item_id = 0;
    std::string type;  // "video", "question" or "summary"
    bool operator==(const FinishedPart&) const = default;
};

// Parts that the child has finished but the servers don't know about yet. They count as finished at once, and stay on the
// device until the servers have accepted them, even if that takes days. A refused part doesn't hold up the others, and is
// sent again next time.
class FinishedParts : public Object, public ChildService<FinishedParts, AppType::Knowledge> {
public:
    FinishedParts() : file(FileOf("KnowledgeParts")) {}

    void Add(const FinishedPart& part);
    void Send();    // sends what was left over last time
    void Forget();  // for a course that starts again from the beginning
    // Waits until no part is being sent. No other one is sent until the calling task has ended.
    Task<> Pause();

    // Progress from the servers, completed with what only this device knows.
    ProgressData Merged(ProgressData progress, int item_id);
    void Merge(std::vector<AlbumProgressData>& album);

private:
    bool Has(int item_id, const char* type);
    void Begin();
    Task<> SendAll();

    RecordFile<FinishedPart> file;
    std::vector<FinishedPart> refused;
    std::vector<FinishedPart> sent;  // since the program started: replies that are older than these parts may still arrive
    TaskHandle sending;
    bool isOnItsWay = false;
};
