/*
 * Registers the seven service clients by name, each with ApiClient as its base.
 */
#include "net/network_service.h"

SC_CLASS(NetworkService, ApiClient)
SC_CLASS(ChineseNetworkService, ApiClient)
SC_CLASS(EnglishNetworkService, ApiClient)
SC_CLASS(MathNetworkService, ApiClient)
SC_CLASS(KnowledgeNetworkService, ApiClient)
SC_CLASS(CenterkService, ApiClient)
SC_CLASS(NetworkServiceSpell, ApiClient)
