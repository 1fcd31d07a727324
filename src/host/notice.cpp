/*
 * Keeps a single notice: each call closes the last one at once and sets the new one to close after
 * `kStays`.
 */
#include "host/notice.h"

#include "engine/ui/text.h"
#include "host/host_window.h"

namespace {
constexpr double kStays = 2.5;  // seconds
constexpr int kOrder = 1500;  // over web pages
Ref<SceneObject> notice;
}  // namespace

void ShowNotice(const std::string& text) {
    CloseHostWindow(notice);
    notice = OpenHostWindow("native/Notice", kOrder);
    notice->GetBelow<Text>()->text = text;
    CloseHostWindow(notice, kStays);
}
