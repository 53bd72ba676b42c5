// ServiceInProcess.h
// The whole service in this process, told by a test what the service manager tells.
#pragma once

#include "service/core/TovexOptions.h"
#include "service/core/TovexService.h"

class ServiceInProcess {
public:
    ~ServiceInProcess() { TovexOptionsGlobal::publish(nullptr); } // the next test must not find its options

    ErrorCode start(const std::wstring& options_file)
    {
        return (tovex.*&Frame::on_start)(L"tovex.exe -config_file \"" + options_file + L'"');
    }
    void run() { (tovex.*&Frame::run)(); } // serves clients until a control stops it
    void control(uint32_t code, uint32_t event = 0, void* data = nullptr) { (tovex.*&Frame::on_control)(code, event, data); }
    void stop() { (tovex.*&Frame::on_stop)(); }

    TovexService tovex{L"tovex"};

private:
    struct Frame : Service {
        using Service::on_control;
        using Service::on_start;
        using Service::on_stop;
        using Service::run;
    };
};
