// ObjectListFile.h
// Where a manager's list outlives the service: one group of its options file.
#pragma once

#include "service/objects/lists/ListSaver.h"
#include "service/objects/lists/StoredList.h"

#include <atomic>
#include <functional>
#include <optional>

class ObjectListFile {
public:
    // `list` tells what has to be stored now, and takes the list's lock for that.
    using List = std::function<std::vector<CryptoObjectSettings>()>;

    ObjectListFile(const std::wstring& group_name, List list) : m_group_name(group_name), m_list(std::move(list)) {}

    // Once. What stands in a file that cannot be read is never replaced.
    ErrorCode load(const std::wstring& path, std::vector<CryptoObjectSettings>& stored);

    // Neither with the list's lock held.
    ErrorCode save(); // and again as soon as there is room, when it fails. InputOutput when nothing may be written.
    void stop() { m_saver.stop(); } // from now on nothing is saved a second time

    bool may_be_written() const { return m_may_be_written; }
    void leave() { m_may_be_written = false; } // to the next service

private:
    ErrorCode write(); // only as the saver

    const std::wstring m_group_name;
    const List m_list;
    std::wstring m_path;
    std::atomic<bool> m_may_be_written = false;
    std::optional<std::vector<CryptoObjectSettings>> m_stored; // what was saved last, if that is known; the saver's
    ListSaver m_saver{[this] { return write(); }};
};
