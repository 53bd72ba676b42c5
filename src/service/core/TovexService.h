// TovexService.h
// The service itself: owns its parts, brings them up in their order and takes them down again.
#pragma once

#include "protocol/pipe/CPServerPipe.h"
#include "service/core/Service.h"

class TovexService final : public Service {
public:
    explicit TovexService(const std::wstring& name);

protected:
    ErrorCode on_start(const std::wstring& command_line) override;
    void run() override;
    void on_stop() override;
    void on_control(uint32_t control, uint32_t event_type, void* event_data) override;

private:
    static constexpr size_t most_clients = 5;

    CPServerPipe m_pipe{most_clients};
};
