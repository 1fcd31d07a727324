#include "courses/literacy/writing/write_pack.h"
#include "engine/prelude.h"
#include "engine/scene/bundle.h"
#include "shell/missing_scene.h"

// Opens the Write pack of any character, without a server.
class WriteSample : public Component {
public:
    void Write(const std::string& character) { Open(character, WriteManner::Guided); }
    void WriteFreely(const std::string& character) { Open(character, WriteManner::Free); }

private:
    void Open(const std::string& character, WriteManner manner) {
        std::vector<WritePackFile> files = WritePackFiles(character, "writescene_1", manner);
        std::vector<PackedFiles::File> packed;
        for (auto& file : files) packed.push_back({file.name.substr(file.name.rfind("writeresources/") == file.name.npos ? file.name.rfind('/') + 1 : file.name.find("writeresources/") + 15), file.content});
        Bundle::FromBytes(PackedFiles::Pack(packed), "write");
        OpenScene("writescene_1");
    }
};
SC_CLASS(WriteSample, Component, Write, WriteFreely)
