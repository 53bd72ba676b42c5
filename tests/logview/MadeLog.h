// MadeLog.h
// A service that has nothing but a log, of as many entries as the test says. Its entries are numbered
// from 0 in their texts; filters do not matter to it.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "protocol/messages/LogMessages.h"

#include <algorithm>
#include <functional>

class MadeLog final : public ConnectionInterface {
public:
    uint64_t total = 100;
    ErrorCode refusal = Error::Success; // the answer to every request, unless Success
    std::function<void()> meanwhile = [] {}; // what happens while the service is asked
    CPMGetDBLogsReq last_request;
    int requests = 0;

    static LogMessage entry(uint64_t number)
    {
        constexpr uint32_t codes[] = {501001, 2401007, 1302012, 2601004};
        LogMessage entry;
        entry.set(DateTime(1425367230 + int64_t(number) * 60, 3 * 3600), 0, codes[number % std::size(codes)], "pc.example.org",
                  "Анна Петрова", "Container <b>" + std::to_string(number) + "</b> opened as E: by a user who keeps it in "
                      + std::string(number % 5 * 20, 'x'));
        return entry;
    }

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        ++requests;
        last_request = dynamic_cast<const CPMGetDBLogsReq&>(request);
        meanwhile();
        if (refusal != Error::Success)
            return {Error::ErrorReply, refusal};
        auto& page = dynamic_cast<CPMGetDBLogsReply&>(reply);
        page.total = total;
        const uint64_t end = std::min(last_request.offset + last_request.count, total);
        for (uint64_t i = last_request.offset; i < end; ++i)
            page.records.push_back(entry(last_request.newest_first ? total - 1 - i : i));
        return {};
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return true; }
};
