/*
 * Reads arbitrary bytes as a web page at a fixed address.
 */
#include "engine/prelude.h"
#include "engine/system/web_page.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    WebPage::Read({reinterpret_cast<const char*>(data), size}, "https://a.example/b/");
    return 0;
}
