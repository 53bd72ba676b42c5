#include "storage/wiping/TreeWiper.h"

#include "common/files/OpenFile.h"
#include "common/files/Patiently.h"
#include "common/paths/Paths.h"
#include "common/text/TextFormat.h"
#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/Place.h"
#include "storage/wiping/RandomName.h"

#include <algorithm>
#include <filesystem>
#include <windows.h>

namespace {

constexpr uint64_t FolderWeight = 5; // progress units

void begin_stage(TaskController* controller, uint64_t size, const std::wstring& path)
{
    if (controller)
        controller->begin_stage(size, path.substr(0, TaskController::LongestName));
}

// What NTFS may keep beside a file's own content, each with the path that opens it however long it is.
std::vector<std::wstring> other_streams(const std::wstring& file)
{
    const std::wstring path = literal_path(file);
    std::vector<std::wstring> streams;
    WIN32_FIND_STREAM_DATA stream;
    const HANDLE listing = FindFirstStreamW(path.c_str(), FindStreamInfoStandard, &stream, 0);
    if (listing == INVALID_HANDLE_VALUE) // also on file systems that have no such thing
        return streams;
    do {
        if (stream.cStreamName != std::wstring_view(L"::$DATA")) // its own content
            streams.push_back(path + stream.cStreamName);
    } while (FindNextStreamW(listing, &stream));
    FindClose(listing);
    return streams;
}

bool is_listed(const std::wstring& path)
{
    WIN32_FIND_DATAW entry;
    const HANDLE found = FindFirstFileW(path.c_str(), &entry);
    return found != INVALID_HANDLE_VALUE && FindClose(found);
}

bool count_entries(const std::wstring& folder, size_t& count)
{
    std::error_code failed;
    count = 0;
    for (std::filesystem::directory_iterator entry(folder, failed), end; !failed && entry != end; entry.increment(failed))
        ++count;
    return !failed;
}

// Never a file that somebody puts in its place.
bool delete_link_to_file(const std::wstring& path)
{
    const ScopedHandle link(CreateFileW(path.c_str(), DELETE | FILE_READ_ATTRIBUTES, ShareWithAll, nullptr, OPEN_EXISTING,
                                        FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
    BY_HANDLE_FILE_INFORMATION found{};
    return GetFileInformationByHandle(link.get(), &found) && (found.dwFileAttributes & FILE_ATTRIBUTE_REPARSE_POINT)
        && delete_open_file(link.get());
}

}

ErrorCode TreeWiper::wipe(const std::wstring& path, TaskController* controller, DirectoryWalker::OnFailure on_failure)
{
    class Item final : public DirectoryWalker::ItemProc {
    public:
        Item(TreeWiper& wiper, TaskController* controller) : m_wiper(wiper), m_controller(controller) {}

        ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW&) override
        {
            return m_wiper.wipe_item(path, m_controller);
        }

    private:
        TreeWiper& m_wiper;
        TaskController* const m_controller;
    } item(*this, controller);
    if (was_deleted(path))
        return Error::Success;
    m_tree = !m_place.empty() || is_on_server(path) ? m_place : place_of(path); // on servers one tree may have several places
    return DirectoryWalker(nullptr, &item, std::move(on_failure)).walk(path);
}

ErrorCode TreeWiper::wipe_item(const std::wstring& path, TaskController* controller)
{
    if (controller && controller->is_cancelled())
        return Error::Cancelled;
    if (std::ranges::find(m_still_listed, path) != m_still_listed.end())
        return Error::Success;
    if (path.ends_with(L'.') || path.ends_with(L' '))
        return Error::Failure; // Windows drops these characters: it would find nothing, or another file
    WIN32_FIND_DATAW entry;
    if (!read_entry(path, entry))
        return unless_deleted(path, Error::Failure);
    const bool is_folder = entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
    if (is_link(entry))
        return unless_deleted(path, remove_link(path, is_folder));
    return is_folder ? unless_deleted(path, remove_directory(path, controller)) : wipe_file(path, controller);
}

ErrorCode TreeWiper::unless_deleted(const std::wstring& path, ErrorCode result)
{
    if (result == Error::Success || !was_deleted(path))
        return result;
    note_deleted(path);
    return Error::Success;
}

ErrorCode TreeWiper::remove_link(const std::wstring& path, bool is_folder)
{
    if (is_folder ? !RemoveDirectoryW(path.c_str()) : !delete_link_to_file(path))
        return Error::Failure;
    note_deleted(path);
    return Error::Success;
}

ErrorCode TreeWiper::wipe_file(const std::wstring& path, TaskController* controller)
{
    FileWipeBackend file(path, m_tree);
    uint64_t size = 0;
    if (file.size(size) != Error::Success)
        return unless_deleted(path, Error::InputOutput);
    begin_stage(controller, size, path);
    const std::vector<std::wstring> streams = other_streams(path);
    const auto overwrite_all = [&] {
        if (!m_place.empty() && file.may_be_anybodys())
            return ErrorCode(Error::Success); // only this name goes
        ErrorCode result = overwrite(file, controller);
        for (auto stream = streams.begin(); result == Error::Success && stream != streams.end(); ++stream) {
            FileWipeBackend content(*stream, m_tree);
            result = content.open();
            if (result == Error::Success)
                result = overwrite(content, nullptr);
        }
        return result;
    };
    ErrorCode result = destroy_file(file, m_is_patient, overwrite_all);
    if (result == Error::ReadOnlyFile) {
        int answer = TaskQuestion::Delete;
        result = controller ? controller->ask({TaskQuestion::ReadOnlyFile, path}, answer) : Error::Success;
        if (result != Error::Success)
            return result;
        if (answer == TaskQuestion::Skip && file.size(size) == Error::Success) {
            controller->add_progress(size);
            return Error::Success;
        }
        if (answer != TaskQuestion::Delete)
            return answer == TaskQuestion::Cancel ? Error::Cancelled : Error::Failure;
        file.make_writable();
        result = destroy_file(file, m_is_patient, overwrite_all);
    }
    if (result == Error::Success)
        note_deleted(file.path());
    const bool has_new_name = file.path() != path;
    return has_new_name ? result : unless_deleted(path, result);
}

ErrorCode TreeWiper::overwrite(FileWipeBackend& file, TaskController* controller) const
{
    uint64_t size = 0; // only now it cannot grow any more; it could while the user thought about an answer
    ErrorCode result = file.size(size);
    if (result != Error::Success)
        return result;
    uint64_t end = 0;
    const auto pass_gap = [&](uint64_t next) {
        if (controller && next > end)
            controller->add_progress(next - end);
    };
    for (const FileWipeBackend::Part& part : file.stored_parts(size)) {
        pass_gap(part.offset);
        result = m_algorithm.wipe(file, int64_t(part.offset), int64_t(part.size), controller);
        if (result != Error::Success)
            return result;
        end = part.offset + part.size;
    }
    pass_gap(size);
    return Error::Success;
}

ErrorCode TreeWiper::remove_empty_directory(const std::wstring& path)
{
    // Opened once: somebody may have the path lead to another folder at any time.
    ScopedHandle folder;
    const bool is_open = patiently([&] {
        folder = ScopedHandle(CreateFileW(path.c_str(), DELETE | FILE_READ_ATTRIBUTES, ShareWithAll, nullptr, OPEN_EXISTING,
                                          FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
        return static_cast<bool>(folder);
    });
    if (!is_open || (!m_tree.empty() && !is_same_or_below(place_of(folder), m_tree)))
        return Error::Failure;
    std::wstring new_path = path;
    ErrorCode result = Error::Failure;
    patiently([&] { return (result = rename_to_random_name(folder, new_path)) == Error::Success; });
    if (result != Error::Success)
        return result;
    to_slashes(new_path); // as the walk will name it
    SetFileAttributesW(new_path.c_str(), FILE_ATTRIBUTE_NORMAL); // a read-only folder could not be removed
    // Nobody can have the new name lead to a folder of others. By its path Windows takes it out of the listing at once, though
    // somebody may be watching it.
    folder.close();
    if (patiently([&] { return RemoveDirectoryW(new_path.c_str()); })) {
        note_deleted(new_path);
        return Error::Success;
    }
    MoveFileExW(new_path.c_str(), path.c_str(), 0);
    return Error::Failure;
}

void TreeWiper::note_deleted(const std::wstring& path)
{
    if (is_listed(path))
        m_still_listed.push_back(path);
}

size_t TreeWiper::count_deleted_in(const std::wstring& folder)
{
    std::erase_if(m_still_listed, [](const std::wstring& path) { return !is_listed(path); });
    return std::ranges::count_if(m_still_listed, [parent = std::filesystem::path(folder)](const std::filesystem::path& path) {
        return path.parent_path() == parent;
    });
}

ErrorCode TreeWiper::remove_directory(const std::wstring& path, TaskController* controller)
{
    begin_stage(controller, FolderWeight, path);
    bool is_readable = true;
    size_t entries = 0;
    const bool is_settled = within_a_second([&] {
        const size_t deleted = count_deleted_in(path); // first: they may go at any moment
        is_readable = count_entries(path, entries);
        return !is_readable || entries == 0 || entries > deleted;
    });
    if (!is_settled || !is_readable)
        return is_readable ? Error::Busy : Error::Failure;
    if (entries == 0) { // or its owner should find again what was left in it
        const ErrorCode result = remove_empty_directory(path);
        if (result != Error::Success)
            return result;
    }
    if (controller)
        controller->add_progress(FolderWeight);
    return Error::Success;
}
