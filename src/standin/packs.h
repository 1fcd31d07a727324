#pragma once
#include "standin/call.h"

namespace standin {

// The store of packs: a folder with a shelf for each catalogue ("literacy/levels") and folders in it. Each of them holds
//  - one pack: its zip file, named by its hash, and "about.tsv" with what the catalogue says of it,
//  - or many: their zip files, and "packs.tsv" with a row for each, which names its `file`.
// The build makes it from content/; the setting "packs" names another folder.
std::string PacksFolder();
Json ListPacks(const std::string& shelf);
int64_t PacksChangedAt(const std::string& shelf);
Json TakePack(Call&);  // a new version of the pack `package_id`
void SendPack(Call&);  // below "packs/", from any byte on

// Columns that name one of assets/pictures hold its address instead.
Json WithPictures(Json rows, std::initializer_list<const char*> columns = {"image"});
void SendPicture(Call&);  // below "pictures/"

}  // namespace standin
