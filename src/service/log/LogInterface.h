// LogInterface.h
// Answers the clients' requests for log entries and for the logger's settings.
#pragma once

#include "protocol/messages/LogMessages.h"
#include "service/Session.h"

class LogsManager;

class LogInterface final : public Resource {
public:
    explicit LogInterface(LogsManager& manager) : m_manager(manager) {}

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void on_get_db_logs(const CPMGetDBLogsReq& request, Session& session) const;
    void on_get_logger_settings(const CPMGetLoggerSettingsReq& request, Session& session) const;
    void on_set_logger_settings(const CPMSetLoggerSettingsReq& request, Session& session);

    LogsManager& m_manager;
};
