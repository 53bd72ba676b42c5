#include "service/devices/MessageDispatcher.h"

#include "common/files/SystemFile.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "service/devices/DeviceIdentification.h"
#include "service/devices/ShadowFolder.h"

#include <algorithm>
#include <stdexcept>

namespace {

enum Command : uint32_t { Greeting = 1, SetDevicePolicy = 3, SetShadowMode = 4 };

// What the driver does with a device that the service does not know.
constexpr PolicyType UnknownDevicePolicy = 3;

ScopedHandle open_for_writing(const std::wstring& path, DWORD disposition)
{
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_WRITE, FILE_SHARE_WRITE, nullptr, disposition, FILE_ATTRIBUTE_NORMAL, nullptr));
}

// A file took the place of another one: what was copied of that is collected under a name of its own, so that the next
// write copies the new file whole.
void keep_replaced_copy(const std::wstring& copy)
{
    constexpr int most = 1000;
    const auto name = [&copy](int number) { return copy + L'.' + std::to_wstring(number) + L".replaced"; };
    for (int number = 1; number < most && !MoveFileW(copy.c_str(), name(number).c_str()); ++number) { }
}

bool move_to(HANDLE file, uint64_t offset)
{
    LARGE_INTEGER position;
    position.QuadPart = int64_t(offset);
    return SetFilePointerEx(file, position, nullptr, FILE_BEGIN);
}

bool is_in_folder(const std::wstring& path, const std::wstring& folder)
{
    const auto length = int(folder.size());
    return path.size() > folder.size() && path[folder.size()] == L'\\'
        && CompareStringOrdinal(path.c_str(), length, folder.c_str(), length, TRUE) == CSTR_EQUAL;
}

HANDLE find_open_copy(const Device& device, const std::wstring& relative_path)
{
    const auto copy = device.open_copies.find(relative_path);
    return copy == device.open_copies.end() ? nullptr : copy->second.get();
}

}

ErrorCode MessageDispatcher::start(const std::wstring& shadow_root)
{
    m_is_stopping = FALSE;
    m_shadow_root = shadow_root; // the driver may announce a device at once
    const ErrorCode result = m_port.start([this](std::span<const uint8_t> message) { dispatch(message); });
    if (result != Error::Success)
        return result;
    constexpr uint32_t payload_size = 0;
    const HRESULT greeted = send_command({Greeting, payload_size});
    if (greeted == E_ACCESSDENIED)
        return Error::CommandRefused;
    return SUCCEEDED(greeted) ? make_shadow_root(shadow_root) : Error::Failure;
}

void MessageDispatcher::stop()
{
    m_is_stopping = TRUE;
    m_port.stop();
}

void MessageDispatcher::apply_device_policy(const DevicePolicy& policy)
{
    const MutexLock lock(m_devices_lock);
    for (const Device& device : m_devices)
        send_command({SetDevicePolicy, device.number, uint32_t(policy.policy_of(device.instance_id))});
}

void MessageDispatcher::set_shadow_mode(bool is_on)
{
    send_command({SetShadowMode, is_on});
}

HRESULT MessageDispatcher::send_command(std::initializer_list<uint32_t> words)
{
    return m_port.send({reinterpret_cast<const uint8_t*>(words.begin()), words.size() * sizeof(uint32_t)});
}

ErrorCode MessageDispatcher::dispatch(std::span<const uint8_t> message)
{
    if (message.size() < InputMinifilterMessage::HeadSize)
        return Error::MessageTooShort;
    MessageReader reader(message);
    const auto header = reader.number<Header>();
    const auto kind = int32_t(reader.number<uint64_t>());
    const Answer answer = answer_to(kind);
    if (!answer)
        return reply_status(header, UnknownKind);
    try {
        return (this->*answer)(header, reader);
    } catch (const std::exception&) { // there is no memory for it
        return reply_status(header, NotDone);
    }
}

template <class Message> Message message_of(ErrorCode (MessageDispatcher::*)(const Message&));
template <class Message> Message message_of(ErrorCode (MessageDispatcher::*)(Message&));

template <auto handler> ErrorCode MessageDispatcher::answer(const Header& header, MessageReader& body)
{
    decltype(message_of(handler)) message;
    message.header = header;
    return message.read(body) ? (this->*handler)(message) : reply_status(header, Unreadable);
}

MessageDispatcher::Answer MessageDispatcher::answer_to(int32_t kind)
{
    static constexpr struct { int32_t kind; Answer answer; } answers[] = {
        {MessageMoreBuffer::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_more_buffer>},
        {MessageNewVolumeInfo::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_new_volume_info>},
        {MessageTeardownVolume::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_teardown_volume>},
        {MessageFilesLog::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_files_log>},
        {MessageCloseSF::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_close_sf>},
        {MessageDeleteSF::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_delete_sf>},
        {MessageSetEndOfFileSF::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_set_end_of_file_sf>},
        {MessageRenameSF::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_rename_sf>},
        {MessageWriteSF::Kind, &MessageDispatcher::answer<&MessageDispatcher::on_write_sf>},
    };
    const auto found = std::ranges::find_if(answers, [kind](const auto& entry) { return entry.kind == kind; });
    return found == std::end(answers) ? nullptr : found->answer;
}

ErrorCode MessageDispatcher::reply_status(const Header& header, Status status)
{
    std::array<uint8_t, sizeof header + sizeof status> answer;
    std::ranges::copy(header, answer.begin());
    std::memcpy(&answer[sizeof header], &status, sizeof status);
    return m_port.reply(answer);
}

ErrorCode MessageDispatcher::reply_policy(const Header& header, Status status, PolicyType policy)
{
    std::array<uint8_t, sizeof header + sizeof status + sizeof policy> answer;
    std::ranges::copy(header, answer.begin());
    std::memcpy(&answer[sizeof header], &status, sizeof status);
    std::memcpy(&answer[sizeof header + sizeof status], &policy, sizeof policy);
    return m_port.reply(answer);
}

Device* MessageDispatcher::find_device(uint32_t number)
{
    const auto device = std::ranges::find(m_devices, number, &Device::number);
    return device == m_devices.end() ? nullptr : &*device;
}

// The system's error. Nothing of a copy that was cut short stays: it would be taken for a good one later.
DWORD MessageDispatcher::copy_whole_file(const std::wstring& from, const std::wstring& to)
{
    if (CopyFileExW(long_path(from).c_str(), to.c_str(), nullptr, nullptr, &m_is_stopping, 0)) {
        SetFileAttributesW(to.c_str(), FILE_ATTRIBUTE_NORMAL); // a read-only copy could not follow the file
        return ERROR_SUCCESS;
    }
    const DWORD error = GetLastError();
    DeleteFileW(to.c_str());
    return error;
}

// The shadow copy as it was left, or a new one of the file as it is now. A file that its writer keeps to
// itself gets an empty one.
ScopedHandle MessageDispatcher::open_shadow_copy(const std::wstring& file, const std::wstring& copy)
{
    ScopedHandle handle = open_for_writing(copy, OPEN_EXISTING);
    if (handle || create_directories(parent_path(copy)) != Error::Success)
        return handle;
    switch (copy_whole_file(file, copy)) {
    case ERROR_SUCCESS: return open_for_writing(copy, OPEN_EXISTING);
    case ERROR_SHARING_VIOLATION:
    case ERROR_LOCK_VIOLATION: return open_for_writing(copy, CREATE_NEW);
    default: return handle;
    }
}

ErrorCode MessageDispatcher::on_more_buffer(const MessageMoreBuffer& message)
{
    const ErrorCode result = m_port.set_buffer_size(message.buffer_size);
    return reply_status(message.header, result == Error::Success ? Done : NotDone);
}

ErrorCode MessageDispatcher::on_new_volume_info(const MessageNewVolumeInfo& message)
{
    Device device;
    if (identify_device(m_disks, message.device, device) != Error::Success)
        return reply_policy(message.header, NotDone, UnknownDevicePolicy);
    make_shadow_folder(m_shadow_root, device, device.shadow_folder);

    // Until the answer is out, or a new policy could reach the driver before this answer with the old one.
    const MutexLock lock(m_devices_lock);
    // Also one whose end nobody told of, for its number is only given away when it has gone.
    std::erase_if(m_devices, [&](const Device& other) {
        return other.instance_id == device.instance_id || other.number == device.number;
    });
    const PolicyType policy = m_callbacks.get_device_policy(m_devices.emplace_back(std::move(device)));
    return reply_policy(message.header, Done, policy);
}

ErrorCode MessageDispatcher::on_teardown_volume(const MessageTeardownVolume& message)
{
    std::wstring shadow_folder;
    MutexLock lock(m_devices_lock);
    const auto device = std::ranges::find(m_devices, message.device, &Device::number);
    if (device != m_devices.end()) {
        shadow_folder = device->shadow_folder;
        m_devices.erase(device); // its open copies are closed with it
    }
    lock.unlock();
    m_callbacks.queue_shadow_folder(shadow_folder);
    return reply_status(message.header, Done);
}

ErrorCode MessageDispatcher::on_files_log(MessageFilesLog& message)
{
    for (FileLogRecord& record : message.records)
        if (const Device* device = find_device(record.device))
            record.device_id = device->instance_id;
    m_callbacks.on_files_log(message.records);
    return reply_status(message.header, Done);
}

ErrorCode MessageDispatcher::on_close_sf(const MessageCloseSF& message)
{
    if (Device* device = find_device(message.device))
        device->open_copies.erase(path_on_device(message.path));
    return reply_status(message.header, Done);
}

ErrorCode MessageDispatcher::on_delete_sf(const MessageDeleteSF& message)
{
    Device* device = find_device(message.device);
    const std::wstring relative_path = path_on_device(message.path);
    const std::wstring copy = device ? shadow_file_path(device->shadow_folder, relative_path) : L"";
    if (copy.empty())
        return reply_status(message.header, NotDone);
    // A copy that stayed would later pass for that of a new file with this name.
    device->open_copies.erase(relative_path);
    if (!DeleteFileW(copy.c_str()))
        RemoveDirectoryW(copy.c_str());
    return reply_status(message.header, Done);
}

ErrorCode MessageDispatcher::on_rename_sf(const MessageRenameSF& message)
{
    Device* device = find_device(message.device);
    const std::wstring old_path = path_on_device(message.path), new_path = path_on_device(message.new_path);
    const std::wstring copy = device ? shadow_file_path(device->shadow_folder, old_path) : L"";
    if (copy.empty())
        return reply_status(message.header, NotDone);
    const std::wstring new_copy = shadow_file_path(device->shadow_folder, new_path);
    if (new_copy.empty())
        return reply_status(message.header, Done);

    // Neither can be moved while it is open. The next write opens the copy under its new name.
    device->open_copies.erase(new_path);
    device->open_copies.erase(old_path);
    std::erase_if(device->open_copies, [&old_path](const auto& copy) { return is_in_folder(copy.first, old_path); });
    if (!path_exists(copy)) {
        if (path_exists(new_copy))
            keep_replaced_copy(new_copy);
        return reply_status(message.header, Done);
    }
    create_directories(parent_path(new_copy));
    const bool moved = MoveFileExW(copy.c_str(), new_copy.c_str(), MOVEFILE_REPLACE_EXISTING);
    return reply_status(message.header, moved ? Done : NotDone);
}

ErrorCode MessageDispatcher::on_set_end_of_file_sf(const MessageSetEndOfFileSF& message)
{
    const Device* device = find_device(message.device);
    if (!device)
        return reply_status(message.header, NotDone);
    const std::wstring relative_path = path_on_device(message.path);
    const std::wstring copy = shadow_file_path(device->shadow_folder, relative_path);
    HANDLE file = find_open_copy(*device, relative_path);
    ScopedHandle opened;
    if (!file && !copy.empty()) {
        if (message.size > 0) // or nothing of the file would be left to copy
            opened = open_shadow_copy(message.path, copy);
        if (!opened && create_directories(parent_path(copy)) == Error::Success)
            opened = open_for_writing(copy, OPEN_ALWAYS);
        file = opened.get();
    }
    const bool done = move_to(file, message.size) && SetEndOfFile(file);
    return reply_status(message.header, done ? Done : NotDone);
}

ErrorCode MessageDispatcher::on_write_sf(const MessageWriteSF& message)
{
    Device* device = find_device(message.device);
    if (!device)
        return reply_status(message.header, NotDone);
    const std::wstring relative_path = path_on_device(message.path);
    HANDLE file = find_open_copy(*device, relative_path);
    if (!file) {
        const std::wstring copy = shadow_file_path(device->shadow_folder, relative_path);
        ScopedHandle opened = copy.empty() ? ScopedHandle() : open_shadow_copy(message.path, copy);
        if (!opened)
            return reply_status(message.header, NotDone);
        file = opened.get();
        device->open_copies.emplace(relative_path, std::move(opened));
    }
    const auto size = DWORD(message.data.size());
    DWORD written = 0;
    const bool done = move_to(file, message.offset)
        && WriteFile(file, message.data.data(), size, &written, nullptr) && written == size;
    return reply_status(message.header, done ? Done : NotDone);
}
