#include "engine/io/json.h"
#include "engine/prelude.h"

struct FuzzedRecord {
    int number = 0;
    float share = 0;
    std::string text;
    std::vector<FuzzedRecord> children;
    std::map<std::string, Value> rest;
};
SC_RECORD(FuzzedRecord, number, share, text, children, rest)

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    BuildTypes();
    return 0;
}

// Whatever was read and written once must stay the same when it is read and written again.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view text(reinterpret_cast<const char*>(data), size);
    if (auto tree = Json::Parse(text)) {
        auto written = WriteJson(tree->Get());
        auto again = Json::Parse(written);
        if (!again || WriteJson(again->Get()) != written) std::abort();
    }
    if (auto record = FromJson<std::vector<FuzzedRecord>>(text)) (void)ToJson(*record);
    return 0;
}
