#pragma once
#include "standin/call.h"

namespace standin {

// The store of packs: a folder with a shelf for each catalogue ("literacy/levels") and a folder in it for each pack,
// which holds the pack's zip file, named by its hash, and "about.tsv" with what the catalogue says of it. The build makes
// it from content/packs; the setting "packs" names another folder.
Json ListPacks(const std::string& shelf);
int64_t PacksChangedAt(const std::string& shelf);
Json TakePack(Call&);  // a new version of the pack `package_id`
void SendPack(Call&);  // below "packs/", from any byte on

}  // namespace standin
