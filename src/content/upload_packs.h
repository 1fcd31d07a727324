#pragma once
#include "content/pack_records.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"

// For developers: uploads the zips of a range of literacy levels, or of tests, to the servers' test administration, one
// after another. They are read from the folder Uploads/ beside the program's resources: "Uploads/Study_Android/7.zip".
class UploadResBehaviour : public Component {
public:
    enum class ModuleType { Level, Exam };

    void ClickRecognize() { Begin(LevelResType::Recognize, "Recognize"); }
    void ClickStudy() { Begin(LevelResType::Study, "Study"); }
    void ClickPractise() { Begin(LevelResType::Practise, "Practise"); }
    void ClickWrite() { Begin(LevelResType::Write, "Write"); }
    void ClickExam() { Begin(LevelResType::None, "Exam"); }
    void ClickUpload();  // a single one, to try it out

private:
    SC_PRIVATE;
    struct Item {
        int levelId, packageId;
    };
    void Begin(LevelResType kind, const std::string& folder);
    std::string FindItems(LevelResType kind);  // returns what is wrong with the range
    Task<> UploadItems(std::string folder);
    Task<Result<>> Upload(int packageId, std::string path);
    Task<> UploadOne();
    void UpdateProgress();

    Ref<InputField> inputBeginLevel, inputEndLevel, inputPlatform;
    Ref<Image> imgProgress;
    Ref<Text> textProgress, textFail;
    ModuleType moduleType = ModuleType::Level;
    std::vector<Item> items;
    int successCount = 0, failCount = 0;
    TaskHandle run;
};
