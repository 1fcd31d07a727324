#pragma once
#include "base/course.h"
#include "net/api_reply.h"

// A newer version of the program, as a course's servers announce it.
struct VersionInfo {
    float Version = 0;
    std::string Content, Url;  // text for parents, and the address
    bool IsForce = false;      // the old version no longer works
    void JsonMap(const Json& reply);
};
Task<ApiModelInfo<VersionInfo>> GetVersion(const Course& course);

// Tells parents about a newer version and leads them to it.
Task<> CheckVersion(const Course& course);
