#pragma once
#include "engine/core/registry.h"
#include "engine/io/database.h"

// The file of the character database. A broken file is set aside, and a new one filled from the servers.
class DBManager {
public:
    static DBManager& Instance();
    Database& GetConnection();  // opens the file if necessary
    void CloseDB() { connection.reset(); }

    // ---------- Any table of the file
    // Table and column names are the program's own; values may come from anywhere. Conditions and updates are pairs:
    // "word", "火", "status", "2". Database errors throw.
    using Texts = std::vector<std::string>;
    using Rows = std::vector<Database::Row>;
    void CreateTable(const std::string& tableName, const Texts& colNames, const Texts& colTypes);  // unless it exists
    void DeleteTable(const std::string& tableName);
    bool isExistTable(const std::string& tableName);
    bool IsExistColumn(const std::string& tableName, const std::string& columnName);
    void AddCloumn(const std::string& tableName, const std::string& cloumnName);  // a column of FLOAT

    Rows SelectFullTableData(const std::string& tableName);
    Texts GetDataBySqlQuery(const std::string& tableName);  // every value, row after row
    Rows SelectData(const std::string& tableName, const Texts& columns, const Texts& conditions);
    void InsertValues(const std::string& tableName, const Texts& values);
    void UpdataData(const std::string& tableName, const Texts& news, const Texts& conditions);
    void DeleteValues(const std::string& tableName, const Texts& conditions);

    // A table for described records, with their name and fields.
    template <class T> void CreateTable() { CreateTableFor(TypeOf<T>()); }
    template <class T> void Insert(T record) { InsertRecord(TypeOf<T>(), &record); }

private:
    Rows Run(const std::string& statement, const Texts& values = {});
    void CreateTableFor(const TypeInfo& type);
    void InsertRecord(const TypeInfo& type, void* record);

    std::unique_ptr<Database> connection;
};
