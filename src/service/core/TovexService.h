// TovexService.h
// The service itself: owns its parts, brings them up in their order and takes them down again.
#pragma once

#include "common/events/EventsEngine.h"
#include "common/events/VtimersPool.h"
#include "protocol/pipe/CPServerPipe.h"
#include "service/core/Service.h"
#include "service/core/UserManagerObserver.h"
#include "service/core/VolumeEvents.h"
#include "service/core/sessions/SessionManager.h"
#include "service/devices/DriverEventsHandler.h"
#include "service/log/LogInterface.h"
#include "service/log/LogsManager.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/redbutton/RedButtonInterface.h"
#include "service/redbutton/RedButtonManager.h"
#include "service/redbutton/RedButtonObjects.h"
#include "service/requests/ComputerRequests.h"
#include "service/requests/ContainerInterface.h"
#include "service/requests/DiskInterface.h"
#include "service/requests/DiskOrders.h"

class TovexService final : public Service {
public:
    explicit TovexService(const std::wstring& name);
    ~TovexService() override;

    // They expire on the worker thread, from the service's start until its stop begins.
    VtimersPool& timers() { return m_timers; }

protected:
    ErrorCode on_start(const std::wstring& command_line) override;
    void run() override;
    void on_stop() override;
    void on_control(uint32_t control, uint32_t event_type, void* event_data) override;

private:
    static constexpr size_t most_clients = 100; // of all users, each of whom has a limit
    static constexpr uint32_t tick_ms = 100;
    static constexpr uint32_t engine_wait_handles = 2; // one for the ticks, one for all sockets

    ErrorCode init_parts();
    ErrorCode add_timer_event();
    ErrorCode start_worker();
    void stop_worker();
    static unsigned __stdcall worker_main(void* service);
    static void on_timer_event(void* service, uint32_t* code);
    void register_device_notifications();
    void on_device_event(uint32_t event_type, const void* event_data);
    void on_session_change(uint32_t event_type, uint32_t terminal_session);

    // Each may use what stands above it, for as long as it lives itself.
    EventsEngineSys m_engine{tick_ms, engine_wait_handles};
    VtimersPool m_timers{tick_ms};
    LogsManager m_logs;
    DriverEventsHandler m_devices;
    RedButtonManager m_red_button{
        [this](uint8_t options, const RedButtonPress& press) { return close_or_destroy_objects(options, press, m_disks, m_containers); }};
    UserManager m_users{m_user_observer, {m_devices, m_red_button}}; // the observer is not called before `init`
    CryptoObjectManager m_disks;
    CryptoObjectManager m_containers;
    UserManagerObserver m_user_observer{m_disks, m_containers, m_updater, m_users}; // tasks of the updater call it
    ObjectsUpdater m_updater;
    VolumeEvents m_volumes;

    LogInterface m_log_requests{m_logs};
    FlashCreator m_flash_creator{m_users};
    DiskInterface m_disk_requests{m_disks, m_flash_creator};
    DiskOrders m_disk_orders{m_disks};
    ContainerInterface m_container_requests{m_containers};
    ComputerRequests m_computer_requests;
    RedButtonInterface m_red_button_requests{m_red_button};
    CPMessageDispatcher<Session> m_requests;
    SessionManager m_sessions{m_requests, m_users, m_updater};
    CPServerPipe m_pipe{most_clients};

    ScopedHandle m_worker; // the thread that runs the engine
    void* m_device_notifications = nullptr;
    ScopedHandle m_own_folder; // held, so that nobody moves it away
};
