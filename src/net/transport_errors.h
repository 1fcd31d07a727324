#pragma once
#include <cstdint>
#include <string>

// Returns the message for people when a request fails in transit. The code is the HTTP status, 0 if there was no
// answer, or one of a few negative codes.
std::string GetErrMsg(int64_t errCode);

inline constexpr int kBadAddress = -1002;  // nothing was sent, because the address is invalid
inline constexpr char kStaleReply[] = "信息获取失败，请联系客服！";  // for an enciphered reply that is too old
