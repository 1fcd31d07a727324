#pragma once
#include "courses/knowledge/pages/remote_files.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

struct ReportDataChildren {  // an item
    int album_id = 0, item_id = 0;
    std::string name, report_image;
    int star = 0;
};
struct ReportAlbum {
    int album_id = 0;
    std::string report_name_image;
    std::vector<ReportDataChildren> children;
};
struct ReportData {
    int done_course = 0, done_zhishi_point = 0;
    std::vector<ReportAlbum> albums;
};

// The stars of an item: the first ones are lit.
class ReportStar : public Component {
public:
    void Get(int stars);

private:
    SC_PRIVATE;
    Shared<Sprite> star_light;
    std::vector<Ref<Image>> objects;
};

// What the child has done so far, for its parents: two totals, and a row for each album with all its items.
class ReportPerformance : public Component {
public:
    void Init();
    void Close();

private:
    SC_PRIVATE;
    Task<> Show();
    Task<ReportData> RequestReport();
    void AddAlbum(const ReportAlbum& news);
    void AddItem(SceneObject& row, const ReportDataChildren& item, int number);
    Task<> Fill(Ref<Image> image, std::string url);

    Ref<SceneObject> loading, view;
    Ref<SceneObject> album;  // the template of a row, which contains that of a tile
    Ref<Text> complete_learn_text, knowledge_text;
    Ref<RemoteFiles> files;
    std::vector<Ref<SceneObject>> rows;
};
