/*
 * Builds the form for an error report and posts it to the server of the report's course. The
 * result only tells whether the call succeeded.
 */
#include "net/exception_report.h"

#include "base/application_util.h"
#include "engine/system/device.h"
#include "net/api.h"

namespace {

std::string DeviceText(AppType course) {
    auto& device = Device::Get();
    // For the Chinese course, IsDeviceForPad can also make a device count as a pad.
    bool isPad = ApplicationUtil::IsIpad() || (course == AppType::Chinese && ApplicationUtil::IsDeviceForPad());
    return (isPad ? "pad " : "mobile ") + device.system + " 设备型号：" + device.model + " 内存：" +
           std::to_string(device.memoryMegabytes);
}

// The Pinyin server stores only 255 characters of a title.
void ShortenTitle(ExceptionReport& report) {
    // Counts characters, not bytes, so the cut can't split one. A title of 300 keeps its first
    // 255, and the full title goes in front of the content.
    auto characters = Decode(report.title);
    if (characters.size() <= 255 || report.title.find("Error while getting Asset Bundle") != std::string::npos) return;
    report.content = report.title + "---->content=" + report.content;
    report.title = Encode(characters.substr(0, 255));
}

}  // namespace

Task<bool> SendExceptionReport(ExceptionReport report) {
    auto& course = CourseOf(report.course);
    bool isSpell = report.course == AppType::Spell;
    // Has to happen before the form is filled, as it changes both title and content.
    if (isSpell) ShortenTitle(report);
    HttpForm form;
    form.Add("user_id", course.Session().UserId());
    form.Add("title", report.title);
    form.Add("content", report.content);
    form.Add("platform", ApplicationUtil::GetPlatform());
    form.Add("device", DeviceText(report.course));
    form.Add("version", Device::Get().appVersion);
    if (!isSpell) {
        form.Add("module", report.module);
        form.Add("scene", std::to_string(report.levelId));
    }
    auto reply = co_await Api(course).Post("v1/app-exception/create", form);
    co_return reply.ok;
}

Task<> ReportException(ExceptionReport report) { (void)co_await SendExceptionReport(std::move(report)); }
