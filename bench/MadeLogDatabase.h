// MadeLogDatabase.h
// A log database as a busy service leaves it, in a fraction of the time.
#pragma once

#include "service/log/LogDBManager.h"

inline LogMessage made_entry(uint32_t number)
{
    constexpr uint32_t codes[] = {501003, 2401007, 2501012, 2501012, 2501012, 501004, 2301011, 2501012};
    LogMessage message;
    message.set(DateTime(1600000000 + number * 30, 3 * 3600), number, codes[number % std::size(codes)],
                "pc.example.org", "user" + std::to_string(number * 7919 % 20) + "@EXAMPLE",
                "Cryptodisk 'D:\\secret\\disk" + std::to_string(number) + ".dat' has been mounted as E:");
    return message;
}

inline void fill_log_database(const std::wstring& path, uint32_t count)
{
    LogDBManager().set_path(path); // makes the tables
    SQLiteDatabase database;
    database.open(path);
    database.execute("PRAGMA synchronous=OFF; BEGIN; INSERT INTO hosts(host_name) VALUES('pc.example.org')");
    for (int i = 0; i < 20; ++i)
        SQLiteStatement(database, "INSERT INTO users(user_name) VALUES(?)").bind("user" + std::to_string(i) + "@EXAMPLE").run();
    for (uint32_t i = 0; i < count; ++i) {
        const LogMessage message = made_entry(i);
        const LogMessageCode code(message.code);
        SQLiteStatement(database, "INSERT INTO logs(user_id, date_time_iso8601, host_id, category, level, module_id,"
                                  " msg_code, message) VALUES(?, ?, 1, ?, ?, ?, ?, ?)")
            .bind(int64_t(i * 7919 % 20 + 1)).bind(message.format_time()).bind(code.category).bind(code.level)
            .bind(code.module).bind(code.number).bind(message.text).run();
    }
    database.execute("COMMIT");
}
