/*
 * Looks up the text for a code and appends the number; only 0 has a fixed sentence without one.
 */
#include "net/transport_errors.h"

std::string GetErrMsg(int64_t errCode) {
    constexpr std::pair<int64_t, const char*> kTexts[] = {{-1009, "网络无法访问互联网"}, {-1004, "连接服务器失败"}, {-1003, "请求服务器失败"},
                                                          {kBadAddress, "网络连接异常"},  {-1001, "网络连接超时"}};
    if (errCode == 0) return "连接服务器失败，请检查网络连接是否正常";
    std::string text = "网络连接异常";
    for (auto& [code, meaning] : kTexts)
        if (code == errCode) text = meaning;
    // A code outside the table keeps the general text: 404 gives "网络连接异常，错误码：404".
    return text + "，错误码：" + std::to_string(errCode);
}
