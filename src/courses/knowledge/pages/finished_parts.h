#pragma once
#include "content/record_file.h"
#include "courses/knowledge/pages/records.h"
#include "progress/child_service.h"

struct FinishedPart {
    int album_id = 0, item_id = 0;
    std::string type;  // "video", "question" or "summary"
    bool operator==(const FinishedPart&) const = default;
};

// Parts that the child has finished and the servers don't know yet. They are on the device until a server has taken them,
// tomorrow too, and count as finished at once. One that is refused lets the others go ahead, and is sent again next time.
class FinishedParts : public Object, public ChildService<FinishedParts, AppType::Knowledge> {
public:
    FinishedParts() : file(FileOf("KnowledgeParts")) {}

    void Add(const FinishedPart& part);
    void Send();    // what waits from last time
    void Forget();  // the course begins anew
    // Comes back when no part is on its way. None follows until the task that asks has ended.
    Task<> Pause();

    // With what only this device knows.
    ProgressData Merged(ProgressData progress, int item_id);
    void Merge(std::vector<AlbumProgressData>& album);

private:
    bool Has(int item_id, const char* type);
    void Begin();
    Task<> SendAll();

    RecordFile<FinishedPart> file;
    std::vector<FinishedPart> refused;
    std::vector<FinishedPart> sent;  // in this run: answers that are older than that may still come
    TaskHandle sending;
    bool isOnItsWay = false;
};
