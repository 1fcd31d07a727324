#pragma once
#include "net/api_client.h"

// The clients by the names that screens and code modules know. `NetworkService` serves the course that is open; the
// others stay with theirs.
template <const ApiProfile& row> struct ApiClientOf : ApiClient {
    ApiClientOf() : ApiClient(row) {}
};
using NetworkService = ApiClientOf<kCurrentApi>;
using ChineseNetworkService = ApiClientOf<kChineseApi>;
using EnglishNetworkService = ApiClientOf<kEnglishApi>;
using MathNetworkService = ApiClientOf<kMathApi>;
using KnowledgeNetworkService = ApiClientOf<kKnowledgeApi>;
using CenterkService = ApiClientOf<kCentreApi>;
using NetworkServiceSpell = ApiClientOf<kSpellApi>;
