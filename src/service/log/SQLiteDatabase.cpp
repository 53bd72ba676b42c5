// SQLiteDatabase.cpp
#include "service/log/SQLiteDatabase.h"

#include "common/text/TextConversion.h"

#include <sqlite3.h>

namespace {
// How long a write waits for another program that has locked the file.
constexpr int BusyTimeOut = 1000; // milliseconds

ErrorCode error_code_from_sqlite(int result)
{
    switch (result & 0xFF) { // the rest says more than we tell apart
    case SQLITE_OK:
    case SQLITE_ROW:
    case SQLITE_DONE: return Error::Success;
    case SQLITE_PERM:
    case SQLITE_CANTOPEN: return Error::AccessDenied;
    case SQLITE_BUSY: return Error::Busy;
    case SQLITE_NOMEM: return Error::OutOfMemory;
    case SQLITE_READONLY: return Error::ReadOnlyFile;
    case SQLITE_IOERR: return Error::InputOutput;
    case SQLITE_CORRUPT:
    case SQLITE_FORMAT:
    case SQLITE_NOTADB: return Error::MalformedData;
    case SQLITE_FULL: return Error::NoSpace;
    default: return Error::Failure;
    }
}
}

void SQLiteDatabase::Close::operator()(sqlite3* connection) const
{
    sqlite3_close(connection);
}

ErrorCode SQLiteDatabase::open(const std::wstring& path)
{
    std::string utf8;
    if (wide_to_utf8(path, utf8) != 0)
        return Error::InvalidArgument;

    sqlite3* connection = nullptr; // made on failure too
    const int result = sqlite3_open(utf8.c_str(), &connection);
    m_connection.reset(connection);
    if (result != SQLITE_OK) {
        close();
        return error_code_from_sqlite(result);
    }
    sqlite3_busy_timeout(connection, BusyTimeOut);
    // A user may have made the file: what it would have done at each entry could keep the service busy for ever.
    for (const int feature : {SQLITE_DBCONFIG_ENABLE_TRIGGER, SQLITE_DBCONFIG_ENABLE_VIEW, SQLITE_DBCONFIG_TRUSTED_SCHEMA})
        sqlite3_db_config(connection, feature, 0, nullptr);
    return Error::Success;
}

ErrorCode SQLiteDatabase::execute(const char* statements)
{
    return error_code_from_sqlite(sqlite3_exec(m_connection.get(), statements, nullptr, nullptr, nullptr));
}

void SQLiteStatement::Finalize::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

SQLiteStatement::SQLiteStatement(const SQLiteDatabase& database, std::string_view text)
{
    sqlite3_stmt* statement = nullptr;
    m_result = sqlite3_prepare_v2(database.m_connection.get(), text.data(), static_cast<int>(text.size()), &statement,
                                  nullptr);
    m_statement.reset(statement);
}

SQLiteStatement& SQLiteStatement::bind(int64_t value)
{
    if (m_result == SQLITE_OK)
        m_result = sqlite3_bind_int64(m_statement.get(), ++m_bound, value);
    return *this;
}

SQLiteStatement& SQLiteStatement::bind(std::string_view value)
{
    if (m_result == SQLITE_OK)
        m_result = sqlite3_bind_text(m_statement.get(), ++m_bound, value.data(), static_cast<int>(value.size()),
                                     SQLITE_TRANSIENT);
    return *this;
}

bool SQLiteStatement::next(ErrorCode& result)
{
    if (m_result == SQLITE_OK || m_result == SQLITE_ROW)
        m_result = sqlite3_step(m_statement.get());
    result = error_code_from_sqlite(m_result);
    return m_result == SQLITE_ROW;
}

ErrorCode SQLiteStatement::run()
{
    ErrorCode result;
    next(result);
    return result;
}

int64_t SQLiteStatement::number(int column) const
{
    return sqlite3_column_int64(m_statement.get(), column);
}

std::string_view SQLiteStatement::text(int column) const
{
    const auto text = reinterpret_cast<const char*>(sqlite3_column_text(m_statement.get(), column));
    return text ? std::string_view(text, sqlite3_column_bytes(m_statement.get(), column)) : std::string_view();
}
