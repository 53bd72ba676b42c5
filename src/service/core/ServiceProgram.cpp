#include "service/core/ServiceProgram.h"

#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "service/core/CommandLine.h"
#include "service/core/ServiceInstaller.h"

#include <cwctype>

namespace {

// Only the switch as it is written here can have arguments.
std::wstring arguments_of_install(const std::wstring& command_line)
{
    constexpr std::wstring_view install = L"-install";
    const size_t found = command_line.find(install);
    if (found == command_line.npos || found == 0 || !std::iswspace(command_line[found - 1]))
        return {};
    size_t start = found + install.size();
    while (start < command_line.size() && std::iswspace(command_line[start]))
        ++start;
    return command_line.substr(start);
}

bool run_service(const std::wstring& name, ServiceTable::Factory factory)
{
    struct Generators {
        Generators()
        {
            Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned);
            Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
        }
        ~Generators() { Random::release_generators(); }
    } generators;
    ServiceTable& table = ServiceTable::instance();
    return table.register_service(name, std::move(factory)) && table.start_dispatcher();
}

}

int run_service_program(const std::wstring& command_line, const std::wstring& name, const std::wstring& display_name,
                        ServiceTable::Factory factory)
{
    const CommandLine switches(command_line, L"-/");
    if (switches.find_switch(L"install"))
        return install_service(name, display_name, arguments_of_install(command_line)) ? 0 : 1;
    if (switches.find_switch(L"remove")) {
        remove_service(name);
        return 0;
    }
    try {
        return run_service(name, std::move(factory)) ? 0 : 1;
    } catch (const std::exception&) {
        return 1;
    }
}
