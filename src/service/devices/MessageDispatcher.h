// MessageDispatcher.h
// Answers the filter driver's messages: it keeps the table of removable devices, and while shadow copying
// is on it repeats every change of their files in the shadow copies.
#pragma once

#include "service/devices/DevicePolicy.h"
#include "service/devices/Device.h"
#include "service/devices/PresentDisks.h"
#include "service/devices/FilterMessages.h"
#include "service/devices/MinifilterPort.h"

#include <list>

// What the dispatcher asks and tells, on the port's thread.
class DriverCallbacks {
public:
    virtual PolicyType get_device_policy(const Device& device) = 0; // while the device table is locked
    virtual void on_files_log(const std::vector<FileLogRecord>& records) = 0;
    virtual void queue_shadow_folder(const std::wstring& folder) = 0;

protected:
    ~DriverCallbacks() = default;
};

class MessageDispatcher {
public:
    MessageDispatcher(DriverCallbacks& callbacks, const PresentDisks& disks) : m_callbacks(callbacks), m_disks(disks) {}

    // Connects to the driver and greets it. Shadow copies go below `shadow_root`, a full path.
    ErrorCode start(const std::wstring& shadow_root);
    void stop(); // cuts short the copy of a file that is being made

    // Tells the driver about every device that is here. An encrypted one, too, gets what the entries say of it.
    void apply_device_policy(const DevicePolicy& policy);
    void set_shadow_mode(bool is_on);

    // MessageTooShort for one without a whole head, which gets no answer, else how sending the answer went.
    ErrorCode dispatch(std::span<const uint8_t> message);

private:
    enum Status : uint32_t { Done = 0, UnknownKind = 1, Unreadable = 2, NotDone = 3 };
    using Header = std::array<uint8_t, InputMinifilterMessage::HeaderSize>;
    using Answer = ErrorCode (MessageDispatcher::*)(const Header& header, MessageReader& body);

    static Answer answer_to(int32_t kind);
    template <auto handler> ErrorCode answer(const Header& header, MessageReader& body);

    // Each handler sends its answer itself.
    ErrorCode on_more_buffer(const MessageMoreBuffer& message);
    ErrorCode on_new_volume_info(const MessageNewVolumeInfo& message);
    ErrorCode on_teardown_volume(const MessageTeardownVolume& message);
    ErrorCode on_files_log(MessageFilesLog& message);
    ErrorCode on_close_sf(const MessageCloseSF& message);
    ErrorCode on_delete_sf(const MessageDeleteSF& message);
    ErrorCode on_set_end_of_file_sf(const MessageSetEndOfFileSF& message);
    ErrorCode on_rename_sf(const MessageRenameSF& message);
    ErrorCode on_write_sf(const MessageWriteSF& message);

    DWORD copy_whole_file(const std::wstring& from, const std::wstring& to);
    ScopedHandle open_shadow_copy(const std::wstring& file, const std::wstring& copy);

    ErrorCode reply_status(const Header& header, Status status);
    ErrorCode reply_policy(const Header& header, Status status, PolicyType policy);
    HRESULT send_command(std::initializer_list<uint32_t> words);

    Device* find_device(uint32_t number);

    DriverCallbacks& m_callbacks;
    const PresentDisks& m_disks;
    std::wstring m_shadow_root;
    BOOL m_is_stopping = FALSE; // the system looks at it while it copies

    // Guards the table. Only the port's thread changes it, so that thread may look at it without the lock.
    Mutex m_devices_lock;
    std::list<Device> m_devices;

    MinifilterPort m_port;
};
