/*
 * Builds SQL statements from table names and lists of texts, and runs them on a connection that
 * opens when it is first needed. The table methods all go through Run: names are quoted into the
 * statement, while values follow separately, in the order of its question marks. The record
 * methods derive columns and values from a type's description and then use the table methods.
 * After CloseDB, the next statement opens the file again.
 */
#include "progress/characters/db_manager.h"

#include "base/path_helper.h"
#include "content/cache_times.h"
#include "engine/io/files.h"

namespace {

// Tables that exist stay as they are, so a column added here doesn't reach files created earlier.
constexpr const char* kTables = R"(
    CREATE TABLE IF NOT EXISTS new_chinese (
        word_id INT PRIMARY KEY, word TEXT, level_id INTEGER, status INTEGER, x TEXT, y TEXT
    );
    CREATE TABLE IF NOT EXISTS new_chinese_user (
        id INTEGER PRIMARY KEY AUTOINCREMENT, word_id INTEGER, status INTEGER, user_id INTEGER,
        recognize INTEGER, lesson INTEGER, write INTEGER, practise INTEGER
    );
    CREATE TABLE IF NOT EXISTS unsent (user_id INTEGER, word_id INTEGER, PRIMARY KEY (user_id, word_id));
)";

std::string Quoted(const std::string& name) { return '"' + Replace(name, "\"", "\"\"") + '"'; }

// "word" = ? AND "status" = ?
std::string Pairs(const DBManager::Texts& pairs, const char* between) {
    std::vector<std::string> parts;
    // A last name without a value is left out here and in ValuesOf, which keeps question marks and
    // values equal in number.
    for (size_t i = 0; i + 1 < pairs.size(); i += 2) parts.push_back(Quoted(pairs[i]) + " = ?");
    return Join(parts, between);
}
// Without a pair there is no WHERE at all: a select then returns every row, and an update changes
// every row.
std::string Where(const DBManager::Texts& conditions) { return conditions.size() < 2 ? "" : " WHERE " + Pairs(conditions, " AND "); }
DBManager::Texts ValuesOf(const DBManager::Texts& pairs) {
    DBManager::Texts values;
    for (size_t i = 1; i < pairs.size(); i += 2) values.push_back(pairs[i]);
    return values;
}
std::string Written(const Database::Field& field) {
    auto* number = std::get_if<int64_t>(&field);
    return number ? std::to_string(*number) : TextIn(field);
}

std::string Written(const Field& field, void* record) {
    Value value;
    // The type's own save fills the value, and its kind decides the text: booleans become 1 or 0,
    // enums their number.
    field.type->save(field.In(record), value);
    switch (field.type->kind) {
        case Kind::Bool: return std::to_string(ToBool(value));
        case Kind::Int:
        case Kind::Enum: return std::to_string(ToInt(value));
        case Kind::Float: return NumberText(ToDouble(value));
        default: return ToText(value);
    }
}

// SQLite converts the bound texts by these column types: "12" becomes a number in an Int column,
// while an enum's number stays text.
const char* CS2DB(Kind kind) { return kind == Kind::Int ? "Int" : kind == Kind::Float ? "FLOAT" : kind == Kind::Bool ? "Bool" : "Text"; }

}  // namespace

DBManager& DBManager::Instance() {
    static DBManager instance;
    static StepHook close(Phase::Shutdown, [] { instance.CloseDB(); });
    return instance;
}

Database& DBManager::GetConnection() {
    if (connection) return *connection;
    auto folder = PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese));
    if (auto made = MakeFolders(folder); !made) LogError(made.Error().details);
    connection = std::make_unique<Database>(folder + "ChineseData.db", kTables);
    if (connection->WasDamaged()) CacheTimeService::Of(AppType::Chinese).SetLocal(Stamp::NewChinese, 0);  // the list may have gaps
    return *connection;
}

// ---------- Tables

DBManager::Rows DBManager::Run(const std::string& statement, const Texts& values) {
    return GetConnection().Run(statement.c_str(), {values.begin(), values.end()});
}

void DBManager::CreateTable(const std::string& tableName, const Texts& colNames, const Texts& colTypes) {
    std::vector<std::string> columns;
    // The types aren't quoted and may carry constraints, such as INTEGER PRIMARY KEY. Fewer types
    // than names throw before anything runs.
    for (size_t i = 0; i < colNames.size(); ++i) columns.push_back(Quoted(colNames[i]) + " " + colTypes.at(i));
    Run("CREATE TABLE IF NOT EXISTS " + Quoted(tableName) + " (" + Join(columns, ", ") + ")");
}
void DBManager::DeleteTable(const std::string& tableName) { Run("DROP TABLE " + Quoted(tableName)); }
bool DBManager::isExistTable(const std::string& tableName) {
    return !Run("SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = ?", {tableName}).empty();
}
bool DBManager::IsExistColumn(const std::string& tableName, const std::string& columnName) {
    // A table that doesn't exist yields no rows here, so the answer is false rather than an error.
    return !Run("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", {tableName, columnName}).empty();
}
void DBManager::AddCloumn(const std::string& tableName, const std::string& cloumnName) {
    // Rows already there read NULL in the new column. Adding a column that exists is an error, so
    // ask IsExistColumn first.
    Run("ALTER TABLE " + Quoted(tableName) + " ADD COLUMN " + Quoted(cloumnName) + " float");
}

// ---------- Rows

DBManager::Rows DBManager::SelectFullTableData(const std::string& tableName) { return Run("SELECT * FROM " + Quoted(tableName)); }
DBManager::Texts DBManager::GetDataBySqlQuery(const std::string& tableName) {
    Texts all;
    // Two rows of three columns give six texts; the caller must know the column count to tell the
    // rows apart.
    for (auto& row : SelectFullTableData(tableName))
        for (auto& field : row) all.push_back(Written(field));
    return all;
}
DBManager::Rows DBManager::SelectData(const std::string& tableName, const Texts& columns, const Texts& conditions) {
    Texts names;
    for (auto& column : columns) names.push_back(Quoted(column));
    return Run("SELECT " + Join(names, ", ") + " FROM " + Quoted(tableName) + Where(conditions), ValuesOf(conditions));
}
void DBManager::InsertValues(const std::string& tableName, const Texts& values) {
    // No columns are named, so the values must match the table's in number and order. Three values
    // give "?, ?, ?".
    Run("INSERT INTO " + Quoted(tableName) + " VALUES (" + Join(Texts(values.size(), "?"), ", ") + ")", values);
    Log("插入成功");
}
void DBManager::UpdataData(const std::string& tableName, const Texts& news, const Texts& conditions) {
    auto values = ValuesOf(news), wanted = ValuesOf(conditions);
    // SET stands before WHERE, so its values come first: setting status to 2 where word_id is 12
    // binds 2, then 12.
    values.insert(values.end(), wanted.begin(), wanted.end());
    Run("UPDATE " + Quoted(tableName) + " SET " + Pairs(news, ", ") + Where(conditions), values);
    Log("更新成功");
}
void DBManager::DeleteValues(const std::string& tableName, const Texts& conditions) {
    // Where would add nothing for such conditions, and the statement would empty the table.
    if (conditions.size() < 2) throw std::invalid_argument("deleting rows of " + tableName + " takes a condition");
    Run("DELETE FROM " + Quoted(tableName) + Where(conditions), ValuesOf(conditions));
}

// ---------- Records

void DBManager::CreateTableFor(const TypeInfo& type) {
    Texts names, types;
    for (auto& field : type.fields) {
        names.emplace_back(field.name);
        types.emplace_back(CS2DB(field.type->kind));
    }
    CreateTable(type.name, names, types);
}
void DBManager::InsertRecord(const TypeInfo& type, void* record) {
    Texts values;
    // The fields come in the same order as in CreateTableFor, which InsertValues relies on. A type
    // that gains or loses a field no longer fits a table created before.
    for (auto& field : type.fields) values.push_back(Written(field, record));
    InsertValues(type.name, values);
}
