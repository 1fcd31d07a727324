#pragma once
#include "base/course.h"
#include "net/api_reply.h"

// A newer version of the program that a course's servers know.
struct VersionInfo {
    float Version = 0;
    std::string Content, Url;  // what parents read, and where it is
    bool IsForce = false;      // the old one is no longer of use
    void JsonMap(const Json& reply);
};
Task<ApiModelInfo<VersionInfo>> GetVersion(const Course& course);

// Tells parents of it, and leads them there.
Task<> CheckVersion(const Course& course);
