#pragma once
#include <cstdint>
#include <string>

// What people read when a request fails on its way. The code is the HTTP status, 0 when no answer came, or one of a few
// codes below 0.
std::string GetErrMsg(int64_t errCode);

inline constexpr int kBadAddress = -1002;  // nothing was sent: the address can't be asked
inline constexpr char kStaleReply[] = "信息获取失败，请联系客服！";  // an enciphered reply of another day
