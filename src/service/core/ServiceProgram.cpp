#include "service/core/ServiceProgram.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/certificates/CryptProvider.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "service/core/CommandLine.h"
#include "service/core/ServiceInstaller.h"

#include <cstdio>
#include <windows.h>

namespace {

// Stands in for a service that could not be built, so that the service manager hears of it.
class FailedService final : public Service {
public:
    FailedService(const std::wstring& name, ErrorCode result) : Service(name, 0), m_result(result) {}

private:
    ErrorCode on_start(const std::wstring&) override { return m_result; }
    void run() override {}
    void on_stop() override {}
    void on_control(uint32_t, uint32_t, void*) override {}

    ErrorCode m_result;
};

std::unique_ptr<Service> make_service(const ServiceFactory& factory, const std::wstring& name)
{
    try {
        return factory(name);
    } catch (...) {
        return std::make_unique<FailedService>(name, error_code_of_current_exception());
    }
}

// The one service of this process. The system's call that starts it hands nothing on.
struct {
    std::wstring name;
    ServiceFactory factory;
    Mutex running; // held by the service's thread
    std::unique_ptr<Service> service;
} served;

void WINAPI service_main(DWORD, wchar_t**)
{
    const MutexLock lock(served.running);
    served.service = make_service(served.factory, served.name);
    served.service->execute(GetCommandLineW());
}

// Returns when the service has stopped; false when the service manager has not started this process.
bool serve(const std::wstring& name, ServiceFactory factory)
{
    served.name = name;
    served.factory = std::move(factory);
    const SERVICE_TABLE_ENTRYW table[] = {{served.name.data(), service_main}, {nullptr, nullptr}};
    const bool was_started = StartServiceCtrlDispatcherW(table);
    // Only now: controls may still have waited for the service when its work had ended.
    const MutexLock lock(served.running);
    served.service.reset();
    return was_started;
}

bool run_service(const std::wstring& name, ServiceFactory factory)
{
    // Nobody sees a question: of an empty drive, or of a card and its PIN.
    SetErrorMode(SEM_FAILCRITICALERRORS);
    CryptProvider::never_ask_anybody();

    struct Generators {
        Generators()
        {
            Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned);
            Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
        }
        ~Generators() { Random::release_generators(); }
    } generators;
    return serve(name, std::move(factory));
}

int tell(const std::wstring& service, const wchar_t* done, uint32_t error)
{
    switch (error) {
    case ERROR_SUCCESS: std::printf("%ls %ls.\n", service.c_str(), done); return 0;
    case ERROR_ACCESS_DENIED:
        std::printf("%ls has not been changed. Start this in an administrator's console.\n", service.c_str());
        break;
    case ERROR_SERVICE_NOT_ACTIVE:
        std::printf("%ls has been installed, but it has not started. Its log may tell why.\n", service.c_str());
        break;
    case ERROR_SERVICE_REQUEST_TIMEOUT:
        std::printf("%ls has not been changed, because it does not stop.\n", service.c_str());
        break;
    case ERROR_SERVICE_MARKED_FOR_DELETE:
        std::printf("%ls has not been changed. Close every list of services and try again.\n", service.c_str());
        break;
    default: std::printf("%ls has not been changed: Windows answered error %u.\n", service.c_str(), error);
    }
    return 1;
}

}

int run_service_program(const std::wstring& command_line, const std::wstring& name, const std::wstring& display_name,
                        ServiceFactory factory)
{
    const CommandLine line(command_line);
    if (const size_t install = line.find_switch(L"install")) {
        // Only the switch as it is written here can have arguments.
        const std::wstring arguments = line.words()[install] == L"-install" ? line.text_behind(install) : L"";
        return tell(display_name, L"has been installed and runs", install_service(name, display_name, arguments));
    }
    if (line.find_switch(L"remove")) {
        const uint32_t error = remove_service(name);
        return error == ERROR_SERVICE_DOES_NOT_EXIST ? tell(display_name, L"is not installed", ERROR_SUCCESS)
                                                     : tell(display_name, L"has been removed", error);
    }
    try {
        return run_service(name, std::move(factory)) ? 0 : 1;
    } catch (const std::exception&) {
        return 1;
    }
}
