#include "service/core/TovexService.h"

#include "service/core/TovexOptions.h"

#include <windows.h>

TovexService::TovexService(const std::wstring& name)
    : Service(name, SERVICE_ACCEPT_STOP | SERVICE_ACCEPT_SHUTDOWN | SERVICE_ACCEPT_SESSIONCHANGE)
{
}

ErrorCode TovexService::on_start(const std::wstring& command_line)
{
    auto options = std::make_unique<TovexOptions>();
    if (const ErrorCode result = options->parse(command_line); result != Error::Success)
        return result;
    TovexOptionsGlobal::publish(std::move(options));

    const auto refuse = [](CPServerConnectionPipe&) { return false; }; // there are no sessions yet
    m_pipe.init(L"tovex", refuse, [](CPServerConnectionPipe&) {});
    return Error::Success;
}

void TovexService::run()
{
    m_pipe.run();
}

void TovexService::on_stop() {}

void TovexService::on_control(uint32_t control, uint32_t, void*)
{
    if (control == SERVICE_CONTROL_STOP || control == SERVICE_CONTROL_SHUTDOWN)
        m_pipe.stop();
}
