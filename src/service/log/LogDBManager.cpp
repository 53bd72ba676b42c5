// LogDBManager.cpp
#include "service/log/LogDBManager.h"

#include "common/files/OpenFile.h"
#include "common/files/SystemFile.h"
#include "common/threads/ScopedHandle.h"

#include <algorithm>
#include <variant>
#include <windows.h>

namespace {
// With a write-ahead log an entry costs a write instead of several waits for the disk. A killed service
// loses none of them; a power failure may take the last ones, but never the database. Large pages are
// for the queries, which read the whole index.
constexpr char Mode[] =
    "PRAGMA page_size=32768;"
    "PRAGMA journal_mode=WAL;"
    "PRAGMA wal_autocheckpoint=512;" // pages: 16 MiB
    "PRAGMA synchronous=NORMAL;";

// The index is a narrow copy of the table in the order of the queries: what a filter looks at stands
// in it, so that the messages are only read of the entries that a page shows.
constexpr char Index[] =
    "CREATE INDEX IF NOT EXISTS logs_filter ON logs(log_id, level, category, module_id, user_id, host_id,"
    " date_time_iso8601)";

constexpr char Tables[] =
    "CREATE TABLE IF NOT EXISTS users(user_id INTEGER PRIMARY KEY AUTOINCREMENT, user_name TEXT );"
    "CREATE TABLE IF NOT EXISTS hosts(host_id INTEGER PRIMARY KEY AUTOINCREMENT, host_name TEXT );"
    "CREATE TABLE IF NOT EXISTS logs(log_id INTEGER PRIMARY KEY AUTOINCREMENT, user_id INTEGER,"
    " date_time_iso8601 DATETIME, host_id INTEGER, category INTEGER, level INTEGER, module_id INTEGER,"
    " msg_code INTEGER, message TEXT);";

// A table that gives every distinct name a number.
struct NameTable {
    const char* select;
    const char* insert;
};
constexpr NameTable Users = {"SELECT user_id FROM users WHERE user_name = ?",
                             "INSERT INTO users(user_name) VALUES(?)"};
constexpr NameTable Hosts = {"SELECT host_id FROM hosts WHERE host_name = ?",
                             "INSERT INTO hosts(host_name) VALUES(?)"};

// NotFound when the table does not have the name. Of several equal ones the last counts.
ErrorCode find_name(const SQLiteDatabase& database, const NameTable& table, std::string_view name, int64_t& id)
{
    SQLiteStatement statement(database, table.select);
    statement.bind(name);
    bool found = false;
    ErrorCode result;
    while (statement.next(result)) {
        id = statement.number(0);
        found = true;
    }
    return result == Error::Success && !found ? Error::NotFound : result;
}

ErrorCode find_or_add_name(const SQLiteDatabase& database, const NameTable& table, std::string_view name, int64_t& id)
{
    ErrorCode result = find_name(database, table, name, id);
    if (result != Error::NotFound)
        return result;
    result = SQLiteStatement(database, table.insert).bind(name).run();
    return result == Error::Success ? find_name(database, table, name, id) : result;
}

// The conditions of a filter as SQL with a parameter for each value, for the entries from `first` to `last`.
class WhereClause {
public:
    WhereClause(const LogFilter& filter, int64_t first, int64_t last)
    {
        add("log_id >= ?", first);
        add("log_id <= ?", last);
        std::string name;
        if (filter.get_user(name))
            add("user_id IN (SELECT user_id FROM users WHERE user_name = ?)", name);
        if (filter.get_host(name))
            add("host_id IN (SELECT host_id FROM hosts WHERE host_name = ?)", name);

        DateTime from, to;
        if (filter.get_period(from, to)) {
            add("date_time_iso8601 >= ?", from.to_iso_text());
            add("date_time_iso8601 <= ?", to.to_iso_text());
        }

        uint32_t number;
        if (filter.get_level(number))
            add("level <= ?", int64_t(number));
        if (filter.get_category(number))
            add("category = ?", int64_t(number));
        if (filter.get_module(number))
            add("module_id = ?", int64_t(number));
    }

    const std::string& text() const { return m_text; }

    void bind_to(SQLiteStatement& statement) const
    {
        for (const Value& value : m_values)
            std::visit([&](const auto& bound) { statement.bind(bound); }, value);
    }

private:
    using Value = std::variant<int64_t, std::string>;

    void add(const char* condition, Value value)
    {
        m_text += m_text.empty() ? " WHERE " : " AND ";
        m_text += condition;
        m_values.push_back(std::move(value));
    }

    std::string m_text;
    std::vector<Value> m_values;
};

// Every drive but that of Windows, wherever a link leads.
bool may_go_away(const std::wstring& path)
{
    const ScopedHandle file(CreateFileW(path.c_str(), 0, ShareWithAll, nullptr, OPEN_EXISTING, 0, nullptr));
    std::wstring place(32768, L'\0'), windows(MAX_PATH, L'\0');
    place.resize(GetFinalPathNameByHandleW(file.get(), place.data(), DWORD(place.size()), FILE_NAME_NORMALIZED));
    windows.resize(GetSystemWindowsDirectoryW(windows.data(), MAX_PATH));
    const std::wstring drive = L"\\\\?\\" + windows.substr(0, 3);
    return CompareStringOrdinal(place.substr(0, drive.size()).c_str(), -1, drive.c_str(), -1, TRUE) != CSTR_EQUAL;
}

ErrorCode prepare_database(SQLiteDatabase& database, const std::wstring& path)
{
    // Or the database shares memory with other programs, which lies in a file: reading it ends the service when
    // the drive has gone.
    if (may_go_away(path))
        database.execute("PRAGMA locking_mode=EXCLUSIVE");
    database.execute(Mode);
    ErrorCode result = database.execute(Tables);
    if (result == Error::InputOutput) {
        // On a full disk there is no room for the file that coordinates several readers.
        database.execute("PRAGMA locking_mode=EXCLUSIVE");
        result = database.execute(Tables);
    }
    if (result == Error::Success)
        database.execute(Index); // without it queries are slower
    return result;
}

ErrorCode open_database(const std::wstring& path, SQLiteDatabase& database)
{
    if (path.empty())
        return Error::InvalidArgument;
    ErrorCode result = database.open(path);
    if (result == Error::Success)
        result = prepare_database(database, path);
    if (result != Error::Success)
        database.close();
    return result;
}

// A full disk is no reason for a service not to start: later entries try again.
ErrorCode open_unless_full(const std::wstring& path, SQLiteDatabase& database)
{
    const ErrorCode result = open_database(path, database);
    return result == Error::NoSpace ? Error::Success : result;
}

int64_t number_from(const SQLiteDatabase& database, std::string_view query)
{
    SQLiteStatement statement(database, query);
    ErrorCode result;
    return statement.next(result) ? statement.number(0) : 0;
}

// Bytes, with what stands in the write-ahead log.
uint64_t size_of(const SQLiteDatabase& database)
{
    return number_from(database, "SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
}

// Another one after every change by another program, none after our own.
int64_t foreign_version_of(const SQLiteDatabase& database)
{
    return number_from(database, "PRAGMA data_version");
}

LogMessage message_of_row(const SQLiteStatement& row)
{
    DateTime time(0, 0);
    time.parse_iso(std::string(row.text(1)));
    LogMessageCode code;
    code.category = row.number(3);
    code.level = row.number(4);
    code.module = row.number(5);
    code.number = row.number(6);

    LogMessage message;
    message.set(time, 0, code.value(), row.text(2), row.text(0), row.text(7));
    return message;
}
}

ErrorCode LogDBManager::open()
{
    MutexLock lock(m_mutex);
    return m_database.is_open() ? Error::AlreadyExists : open_unless_full(m_path, m_database);
}

void LogDBManager::close()
{
    MutexLock lock(m_mutex);
    close_database();
}

void LogDBManager::close_database()
{
    m_database.close();
    m_count = {};
}

void LogDBManager::write_all(std::span<const LogMessage> messages)
{
    MutexLock lock(m_mutex);
    if (!m_database.is_open() && !open_again())
        return;
    ErrorCode result = insert(messages);
    // What was open on a stick stays dead when the stick is back, and so on a server after the computer has slept.
    if (result == Error::MalformedData || result == Error::InputOutput) {
        close_database();
        if (result == Error::MalformedData)
            put_damaged_log_aside(m_path);
        if (open_again())
            result = insert(messages);
    }
    if (result == Error::Success && m_generations.is_due(m_size))
        turn_over();
}

// At every entry, but seldom when it takes long, as with a server that is away: the other targets wait for it.
bool LogDBManager::open_again()
{
    const uint64_t begin = GetTickCount64();
    if (!is_open() || begin < m_next_opening)
        return false;
    const bool opened = open_database(m_path, m_database) == Error::Success;
    const uint64_t end = GetTickCount64();
    m_next_opening = opened || end - begin < 1000 ? 0 : end + 20 * (end - begin);
    return opened;
}

ErrorCode LogDBManager::set_path(const std::wstring& path)
{
    MutexLock lock(m_mutex);
    if (is_open() && m_database.is_open() && path == m_path)
        return Error::Success;
    lock.unlock(); // a path in the network may take long

    SQLiteDatabase database;
    ErrorCode result = open_unless_full(path, database);
    lock.relock();
    if (result == Error::Busy) { // whoever has it may be this target, under another spelling of the path
        close_database();
        result = open_unless_full(path, database);
        if (result != Error::Success)
            open_again();
    }
    if (result != Error::Success)
        return result;
    m_path = path;
    close_database();
    m_database = std::move(database);
    set_open(true);
    return Error::Success;
}

void LogDBManager::set_size_limit(uint32_t megabytes)
{
    MutexLock lock(m_mutex);
    m_generations.set_size_limit(megabytes);
}

void LogDBManager::set_generations(uint32_t count)
{
    MutexLock lock(m_mutex);
    m_generations.set_count(count);
}

ErrorCode LogDBManager::query_logs(const LogFilter& filter, uint32_t offset, uint32_t count, bool descending,
                                   std::vector<LogMessage>& entries)
{
    entries.clear();
    MutexLock lock(m_mutex);
    ErrorCode result = count_wanted(filter);
    if (result != Error::Success || offset >= m_count.total)
        return result;

    // The database steps over every entry before the page, so it begins at the nearer end.
    const uint64_t wanted = std::min<uint64_t>(count, m_count.total - offset);
    const uint64_t behind = m_count.total - offset - wanted;
    const bool from_other_end = behind < offset;
    const std::string order = descending != from_other_end ? " ORDER BY log_id DESC" : " ORDER BY log_id";
    const WhereClause where(filter, m_count.first, m_count.last);
    SQLiteStatement statement(
        m_database, "SELECT user_name, date_time_iso8601, host_name, category, level, module_id, msg_code, message"
                    " FROM logs LEFT JOIN users USING(user_id) LEFT JOIN hosts USING(host_id)"
                    " WHERE log_id IN (SELECT log_id FROM logs" +
                        where.text() + order + " LIMIT ? OFFSET ?)" + order);
    where.bind_to(statement);
    statement.bind(int64_t(wanted)).bind(int64_t(from_other_end ? behind : offset));

    while (statement.next(result))
        entries.push_back(message_of_row(statement));
    if (from_other_end)
        std::ranges::reverse(entries);
    return result;
}

ErrorCode LogDBManager::count_logs(const LogFilter& filter, uint64_t& total)
{
    MutexLock lock(m_mutex);
    const ErrorCode result = count_wanted(filter);
    if (result == Error::Success)
        total = m_count.total;
    return result;
}

ErrorCode LogDBManager::count_wanted(const LogFilter& filter)
{
    if (!m_database.is_open())
        return Error::InputOutput;
    const int64_t version = foreign_version_of(m_database);
    if (m_count.filter != filter || m_count.foreign_version != version)
        m_count = {.filter = filter, .foreign_version = version};

    const WhereClause where(filter, m_count.newest + 1, INT64_MAX);
    SQLiteStatement statement(m_database, "SELECT count(*), min(log_id), max(log_id), (SELECT max(log_id) FROM logs) FROM logs"
                                              + where.text());
    where.bind_to(statement);

    ErrorCode result;
    if (!statement.next(result))
        return result;
    if (const int64_t added = statement.number(0); added > 0) {
        if (m_count.total == 0)
            m_count.first = statement.number(1);
        m_count.last = statement.number(2);
        m_count.total += added;
    }
    m_count.newest = statement.number(3);
    return result;
}

// The locks of a transaction cost more than the work.
ErrorCode LogDBManager::insert(std::span<const LogMessage> messages)
{
    ErrorCode result = m_database.execute("BEGIN IMMEDIATE");
    if (result != Error::Success)
        return result;
    for (const LogMessage& message : messages) {
        if (result == Error::Success && message.level() <= level())
            result = insert_row(message);
    }
    if (result == Error::Success) {
        m_size = size_of(m_database);
        result = m_database.execute("COMMIT");
    }
    if (result != Error::Success)
        m_database.execute("ROLLBACK");
    return result;
}

ErrorCode LogDBManager::insert_row(const LogMessage& message)
{
    int64_t user = 0;
    int64_t host = 0;
    ErrorCode result = find_or_add_name(m_database, Users, message.user, user);
    if (result == Error::Success)
        result = find_or_add_name(m_database, Hosts, message.host, host);
    if (result != Error::Success)
        return result;

    const LogMessageCode code(message.code);
    return SQLiteStatement(m_database,
                           "INSERT INTO logs(user_id, date_time_iso8601, host_id, category, level, module_id,"
                           " msg_code, message) VALUES(?, ?, ?, ?, ?, ?, ?, ?)")
        .bind(user)
        .bind(message.format_time())
        .bind(host)
        .bind(code.category)
        .bind(code.level)
        .bind(code.module)
        .bind(code.number)
        .bind(message.text)
        .run();
}

void LogDBManager::turn_over()
{
    close_database();
    // The write-ahead log stays when another program has the database open too. The file may
    // be incomplete without it then and must keep its name.
    if (path_exists(m_path + L"-wal"))
        m_generations.postpone(m_size);
    else
        m_generations.turn_over(m_path, m_size);
    open_database(m_path, m_database);
}
