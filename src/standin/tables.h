#pragma once
#include "standin/call.h"

namespace standin {

// What the servers know from the start lies in content/data: a table has a line with the names of its columns and then
// one entry a line, with tabs between the fields; a record has one "name<tab>value" a line. "#" begins a comment.
// Fields that look like whole numbers are sent as numbers.
Json ReadTable(const std::string& name);   // "literacy/levels": a list of objects
Json ReadTableFile(const std::string& path);
// For programs that make something of each row: under this name it also says where it stands, "literacy/levels.tsv:12".
inline constexpr char kRowPlace[] = "row place";
Json ReadRows(const std::string& name);
Json ReadRecord(const std::string& name);  // one object
Json ReadRecordFile(const std::string& path);
int64_t ChangedAt(const std::string& name);  // seconds since 1970; 0 when there is no such file

// Another file in place of that table; an empty path ends it. While no server runs.
void UseTable(const std::string& name, const std::string& path);

std::string ContentFolder();  // content/, in which all that the servers have lies

}  // namespace standin
