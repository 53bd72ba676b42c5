#include "service/core/TovexService.h"

#include "common/files/Patiently.h"
#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"
#include "service/core/ProxyKey.h"
#include "service/core/TovexOptions.h"
#include "service/log/Logger.h"
#include "service/objects/ObjectsAtShutdown.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "storage/driver/DiskDriverControl.h"

#include <process.h>
#include <random>
#include <windows.h>

#include <dbt.h>
#include <initguid.h>

namespace {

DEFINE_GUID(volume_interface, 0x53F5630D, 0xB6BF, 0x11D0, 0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B);

constexpr DWORD worker_patience_ms = 5000;

uint32_t any_first_id()
{
    return std::random_device()() >> 1; // some programs keep ids in signed numbers
}

// Whoever has made a folder or file before the service did may still hold it open, and write into it later.
ErrorCode put_aside_unless_ours(const std::wstring& path)
{
    if (!path_exists(path) || belongs_to_system(path))
        return Error::Success;
    Logger::instance().log_service_user(301020, L"File '%ls' belongs to another user and is put aside.", path.c_str());
    std::wstring aside = path + L".foreign";
    for (int number = 2; path_exists(aside); ++number)
        aside = path + L".foreign" + std::to_wstring(number);
    if (MoveFileExW(path.c_str(), aside.c_str(), 0))
        return Error::Success;
    // Windows moves nothing in which a file is open, except while it starts. A folder is taken over now, and would go with the
    // list that is written into it.
    if (!(GetFileAttributesW(path.c_str()) & FILE_ATTRIBUTE_DIRECTORY))
        MoveFileExW(path.c_str(), aside.c_str(), MOVEFILE_DELAY_UNTIL_REBOOT);
    return Error::AccessDenied;
}

// Whoever has made the folder before the service did may still hold it open, with the right to move it and all that is in it.
ErrorCode hold_folder(const std::wstring& path, ScopedHandle& folder)
{
    const bool is_held = patiently([&] {
        folder = ScopedHandle(CreateFileW(path.c_str(), FILE_LIST_DIRECTORY, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                          OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr));
        return static_cast<bool>(folder);
    });
    if (is_held)
        return Error::Success;
    Logger::instance().log_service_user(301020, L"Another user can move the folder '%ls' away. Restart the computer.",
                                        path.c_str());
    return Error::AccessDenied;
}

// The list of encrypted objects names files, users and scripts, so nobody else may write, plant or read it.
// The preferences beside it are for every user's programs.
ErrorCode open_own_folder(std::wstring& list_path, ScopedHandle& holder)
{
    std::wstring folder;
    if (folder_path(FolderKind::CommonAppData, folder) != 0)
        return Error::PathNotFound;
    for (const std::wstring& name : {get_product_info().maker_name, get_product_info().short_name}) {
        append_component(folder, name);
        put_aside_unless_ours(folder); // or its files one by one, below
        const ErrorCode result = take_folder_for_system(folder, FilesFor::Everybody);
        if (result != Error::Success)
            return result;
    }
    if (const ErrorCode result = hold_folder(folder, holder); result != Error::Success)
        return result;
    const std::wstring preferences = folder + L"\\config.ini";
    if (put_aside_unless_ours(preferences) == Error::Success) {
        (void)ensure_proxy_key(preferences); // without one the proxy's password is not stored, and its page says so
        if (path_exists(preferences))
            let_everybody_read(preferences);
    }
    list_path = folder + L"\\tovex.ini";
    const ErrorCode result = put_aside_unless_ours(list_path);
    if (result == Error::Success && path_exists(list_path))
        hide_from_users(list_path);
    return result;
}

}

TovexService::TovexService(const std::wstring& name)
    : Service(name, SERVICE_ACCEPT_STOP | SERVICE_ACCEPT_PRESHUTDOWN | SERVICE_ACCEPT_SHUTDOWN | SERVICE_ACCEPT_SESSIONCHANGE),
      m_logs(L"logs\\tovex-log.db"), m_disks(make_disk_object, L"CryptoDisks", m_users, any_first_id()),
      m_containers(make_container_object, L"CryptoContainers", m_users, any_first_id()),
      m_volumes(m_disks, m_containers, m_users, m_updater, std::make_unique<CryptoDiskBackend>())
{
    m_requests.add_resource(m_log_requests);
    m_requests.add_resource(m_disk_requests);
    m_requests.add_resource(m_disk_orders);
    m_requests.add_resource(m_container_requests);
    m_requests.add_resource(m_computer_requests);
    m_requests.add_resource(m_red_button_requests);
}

// These threads use every part, also after an end that failed half-way.
TovexService::~TovexService()
{
    stop_worker();
    m_sessions.stop();
}

ErrorCode TovexService::on_start(const std::wstring& command_line)
{
    auto parsed = std::make_unique<TovexOptions>();
    ErrorCode result = parsed->parse(command_line);
    if (result != Error::Success)
        return result;
    TovexOptionsGlobal::publish(std::move(parsed));
    const TovexOptions& options = TovexOptionsGlobal::instance();

    result = m_logs.init(options.program_folder, options.options_file);
    if (result != Error::Success)
        return result;
    DiskDriverControl::set_driver_name(options.driver_name);
    result = init_parts();
    if (result != Error::Success)
        return result;

    m_pipe.init(
        L"tovex", [this](CPServerConnectionPipe& client) { return m_sessions.on_connect(client); },
        [this](CPServerConnectionPipe& client) { m_sessions.on_disconnect(client); },
        [] { Logger::instance().log_service_user(301021, L"Another user's program serves the pipe 'tovex'. No client is served until it ends."); });
    result = add_timer_event();
    if (result == Error::Success)
        result = m_users.init(options.certificate_file, options.control_center, options.group);
    if (result != Error::Success)
        return result;
    m_red_button.load(options.options_file); // without settings it does nothing, but the service goes on
    register_device_notifications();
    result = start_worker();
    if (result != Error::Success)
        return result;
    Logger::instance().log_service_user(501001, L"TOVEX service started...");
    return Error::Success;
}

ErrorCode TovexService::init_parts()
{
    m_logs.apply_settings();
    UserToken service;
    std::wstring list_path;
    ErrorCode result = service.open_current();
    if (result == Error::Success)
        result = open_own_folder(list_path, m_own_folder);

    if (result != Error::Success)
        return result;

    result = m_containers.load(service, list_path);
    if (result == Error::Success)
        result = m_disks.load(service, list_path);
    m_disks.find_system_disk(service);
    if (result == Error::Success && edition_class(get_product_info().edition) == DeviceControlClass)
        result = m_devices.start(TovexOptionsGlobal::instance().shadow_folder);
    m_updater.add_source(m_disks.update_interface());
    m_updater.add_source(m_containers.update_interface());
    return result;
}

void TovexService::run()
{
    m_users.follow_sessions(); // Windows tells a service of logons only once it runs
    m_pipe.run();
}

void TovexService::on_stop()
{
    stop_worker();
    if (m_device_notifications)
        UnregisterDeviceNotification(std::exchange(m_device_notifications, nullptr));
    m_updater.remove_source(m_containers.update_interface());
    m_updater.remove_source(m_disks.update_interface());
    close_for_shutdown(m_containers, m_disks, std::chrono::seconds(60)); // Windows gives the service three minutes
    m_users.logout_all(); // closes each user's objects side by side, and one user's may lie on the drive of another
    m_devices.stop();
    m_containers.close_down();
    m_disks.close_down();
    m_sessions.stop(); // some are left when the pipe failed, or a disk does not answer
    m_red_button.let_wipes_end();
    m_logs.shutdown();
    m_own_folder.close();
}

ErrorCode TovexService::add_timer_event()
{
    constexpr uint16_t every_tick = EventState::Armed | EventState::Periodic;
    EngineEvent* const event = m_engine.add_event(on_timer_event, this);
    return event ? m_engine.set_event_state(event, every_tick, every_tick) : Error::OutOfMemory;
}

void TovexService::on_timer_event(void* service, uint32_t*)
{
    static_cast<TovexService*>(service)->m_timers.tick();
}

ErrorCode TovexService::start_worker()
{
    m_worker = ScopedHandle(reinterpret_cast<HANDLE>(_beginthreadex(nullptr, 0, worker_main, this, 0, nullptr)));
    return m_worker ? Error::Success : Error::OutOfMemory;
}

unsigned TovexService::worker_main(void* service)
{
    static_cast<TovexService*>(service)->m_engine.run();
    return 0;
}

void TovexService::stop_worker()
{
    if (!m_worker)
        return;
    m_engine.stop();
    // A timer that never returns must not keep the drives open. Windows ends a thread some time after the order.
    if (WaitForSingleObject(m_worker.get(), worker_patience_ms) == WAIT_TIMEOUT && TerminateThread(m_worker.get(), 1))
        WaitForSingleObject(m_worker.get(), worker_patience_ms);
    m_worker.close();
}

void TovexService::register_device_notifications()
{
    DEV_BROADCAST_DEVICEINTERFACE_W volumes{};
    volumes.dbcc_size = sizeof volumes;
    volumes.dbcc_devicetype = DBT_DEVTYP_DEVICEINTERFACE;
    volumes.dbcc_classguid = volume_interface;
    m_device_notifications = RegisterDeviceNotificationW(status_handle(), &volumes, DEVICE_NOTIFY_SERVICE_HANDLE);
}

void TovexService::on_control(uint32_t control, uint32_t event_type, void* event_data)
{
    switch (control) {
    case SERVICE_CONTROL_STOP:
    case SERVICE_CONTROL_PRESHUTDOWN:
    case SERVICE_CONTROL_SHUTDOWN:
        Logger::instance().log_service_user(501002, L"TOVEX service stop.");
        m_pipe.stop();
        break;
    case SERVICE_CONTROL_DEVICEEVENT: on_device_event(event_type, event_data); break;
    case SERVICE_CONTROL_SESSIONCHANGE:
        on_session_change(event_type, static_cast<const WTSSESSION_NOTIFICATION*>(event_data)->dwSessionId);
        break;
    }
}

void TovexService::on_device_event(uint32_t event_type, const void* event_data)
{
    const auto* volume = static_cast<const DEV_BROADCAST_DEVICEINTERFACE_W*>(event_data);
    if (!volume || volume->dbcc_devicetype != DBT_DEVTYP_DEVICEINTERFACE)
        return;
    constexpr std::wstring_view prefix = L"\\\\?\\";
    const std::wstring name = volume->dbcc_name;
    if (event_type == DBT_DEVICEARRIVAL && name.size() > prefix.size())
        m_volumes.on_arrival(L"\\GLOBAL??\\" + name.substr(prefix.size()));
    else if (event_type == DBT_DEVICEREMOVECOMPLETE)
        m_volumes.on_removal();
}

void TovexService::on_session_change(uint32_t event_type, uint32_t terminal_session)
{
    if (event_type == WTS_CONSOLE_CONNECT || event_type == WTS_SESSION_LOGON)
        m_users.on_logon(terminal_session);
    else if (event_type == WTS_SESSION_LOGOFF)
        m_users.on_logoff(terminal_session);
}
