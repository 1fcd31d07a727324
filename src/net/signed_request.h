#pragma once
#include "engine/net/http_form.h"
#include "net/api_profile.h"

// What servers expect with every request: details of the app and the device in the query, and the signed identity of the caller
// in the headers. Both use the current channel, session and clock.
std::string WithCommonQuery(const ApiProfile& profile, std::string url);
engine::HttpFields SignedHeaders(const ApiProfile& profile, const std::string& url);
