#pragma once
#include "engine/net/http_form.h"
#include "net/api_profile.h"

// What servers want to know with every question: about the app and the device in the query, and who asks, signed, in
// the headers. Both read channel, session and clock as they are now.
std::string WithCommonQuery(const ApiProfile& profile, std::string url);
engine::HttpFields SignedHeaders(const ApiProfile& profile, const std::string& url);
