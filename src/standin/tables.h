#pragma once
#include "standin/call.h"

namespace standin {

// The servers' initial data, in content/data. A table starts with a line of column names, followed by one entry per line, with
// tabs between the fields; a record has one "name<tab>value" per line. Lines that start with "#" are comments. Fields that look
// like whole numbers are read as numbers.
Json ReadTable(const std::string& name);   // `name` is "literacy/levels", for example; returns a list of objects
Json ReadTableFile(const std::string& path);
// For tools that process the rows: each row also says where it is, such as "literacy/levels.tsv:12", under this name.
inline constexpr char kRowPlace[] = "row place";
Json ReadRows(const std::string& name);
Json ReadRecord(const std::string& name);  // returns a single object
Json ReadRecordFile(const std::string& path);
int64_t ChangedAt(const std::string& name);  // in seconds since 1970; 0 if there is no such file

// Uses another file for this table; an empty path restores the original. Only while no server is running.
void UseTable(const std::string& name, const std::string& path);

std::string ContentFolder();  // content/, which contains all data of the servers

}  // namespace standin
