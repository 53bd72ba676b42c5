#include "service/core/ServiceProgram.h"
#include "service/core/TovexService.h"

#include <windows.h>

int main()
{
    return run_service_program(GetCommandLineW(), L"tovex", L"TOVEX Service",
                               [](const std::wstring& name) { return std::make_unique<TovexService>(name); });
}
