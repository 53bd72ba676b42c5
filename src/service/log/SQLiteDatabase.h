// SQLiteDatabase.h
// Owners of an SQLite connection and of its statements. Values only get into a statement by binding.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

class SQLiteDatabase {
public:
    // Creates a missing file, but no missing folder.
    ErrorCode open(const std::wstring& path);
    void close() { m_connection.reset(); }
    bool is_open() const { return m_connection != nullptr; }

    // For statements without values; several may follow each other.
    ErrorCode execute(const char* statements);

private:
    friend class SQLiteStatement;
    struct Close {
        void operator()(sqlite3* connection) const;
    };
    std::unique_ptr<sqlite3, Close> m_connection;
};

class SQLiteStatement {
public:
    // A failure here is the result of the first step.
    SQLiteStatement(const SQLiteDatabase& database, std::string_view text);

    // To the parameters from the first on.
    SQLiteStatement& bind(int64_t value);
    SQLiteStatement& bind(std::string_view value);

    // Whether there is a row; when not, `result` tells why the rows have ended.
    bool next(ErrorCode& result);

    // Runs a statement that has no rows.
    ErrorCode run();

    // Of the current row, from column 0 on. NULL is 0 or an empty text.
    int64_t number(int column) const;
    std::string_view text(int column) const; // until the next step

private:
    struct Finalize {
        void operator()(sqlite3_stmt* statement) const;
    };
    std::unique_ptr<sqlite3_stmt, Finalize> m_statement;
    int m_result;
    int m_bound = 0;
};
