// A Windows service that does nothing but end in the way that its command line names, for the tests
// of the service frame: refuses, throws, breaks, leaves. Any other one runs until it is stopped.
#include "common/results/ErrorCodeException.h"
#include "service/core/ServiceProgram.h"

#include <windows.h>

namespace {

class FrameService final : public Service {
public:
    explicit FrameService(const std::wstring& name) : Service(name, SERVICE_ACCEPT_STOP)
    {
        if (asked_for(L"unbuildable"))
            throw std::bad_alloc();
    }

private:
    static bool asked_for(const wchar_t* end) { return std::wstring(GetCommandLineW()).ends_with(end); }

    ErrorCode on_start(const std::wstring&) override
    {
        if (asked_for(L"throws"))
            throw ErrorCodeException(Error::Network, "No network.");
        return asked_for(L"refuses") ? Error::LimitReached : Error::Success;
    }

    void run() override
    {
        if (asked_for(L"breaks"))
            throw std::runtime_error("Broken.");
        if (!asked_for(L"leaves"))
            WaitForSingleObject(m_stopped.get(), INFINITE);
    }

    // Leaves a file behind when it is through.
    void on_stop() override
    {
        Sleep(300);
        wchar_t program[MAX_PATH];
        GetModuleFileNameW(nullptr, program, MAX_PATH);
        const ScopedHandle file(CreateFileW((std::wstring(program) + L".stopped").c_str(), GENERIC_WRITE, 0, nullptr,
                                            CREATE_ALWAYS, 0, nullptr));
    }

    void on_control(uint32_t control, uint32_t, void*) override
    {
        if (control == SERVICE_CONTROL_STOP)
            SetEvent(m_stopped.get());
    }

    ScopedHandle m_stopped{CreateEventW(nullptr, TRUE, FALSE, nullptr)};
};

}

int main()
{
    return run_service_program(GetCommandLineW(), L"frame_service", L"Frame Service",
                               [](const std::wstring& name) { return std::make_unique<FrameService>(name); });
}
