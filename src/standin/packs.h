#pragma once
#include "standin/call.h"

namespace standin {

// The store of packs. It has a shelf for each catalogue, such as "literacy/levels", with folders that contain either
//  - one pack: a zip file named by its hash, and "about.tsv" with its catalogue entry,
//  - or many: their zip files, and "packs.tsv" with a row for each, whose `file` names the zip.
// The build fills the store from content/; the setting "packs" can name another folder.
std::string PacksFolder();
Json ListPacks(const std::string& shelf);
int64_t PacksChangedAt(const std::string& shelf);
Json TakePack(Call&);  // receives a new version of the pack `package_id`
void SendPack(Call&);  // for addresses below "packs/"; can start at any byte

// Replaces the names of pictures from assets/pictures in these columns with their addresses.
Json WithPictures(Json rows, std::initializer_list<const char*> columns = {"image"});
void SendPicture(Call&);  // for addresses below "pictures/"

}  // namespace standin
