#pragma once
#include "net/api_client.h"

// The clients under the names that screens and code modules use. `NetworkService` serves the open course; each
// of the others is tied to its own.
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
