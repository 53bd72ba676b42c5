#include "ctxmenu/ServiceQuery.h"

#include "common/settings/ProductInfo.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ReadReply.h"
#include "protocol/pipe/CPClientConnectionPipe.h"

#include <windows.h>

namespace {

constexpr ULONGLONG QueryTime = 3000; // ms, from the greeting to the end of the answer
constexpr int32_t BusyTime = 200; // ms for which a service that greets somebody else is waited for
constexpr uint16_t Open = 4; // a state of an object

// All its transfers share the time of one query.
class QueryPipe final : public CPClientConnectionPipe {
public:
    int32_t read(void* buffer, uint32_t count, int32_t) override
    {
        return CPClientConnectionPipe::read(buffer, count, time_left());
    }
    ErrorCode write(const void* buffer, uint32_t count) override
    {
        return CPClientConnectionPipe::write(buffer, count, time_left());
    }

private:
    int32_t time_left() const
    {
        const ULONGLONG now = GetTickCount64();
        return now < m_end ? int32_t(m_end - now) : 0;
    }

    const ULONGLONG m_end = GetTickCount64() + QueryTime;
};

// The service's own code when it answers with an error.
ErrorCode transact(QueryPipe& pipe, const CPMessage& request, CPMessage& reply)
{
    NetPacket packet;
    ErrorCode result = request.write_packet(packet);
    if (result == Error::Success)
        result = pipe.send_packet(packet);
    if (result == Error::Success)
        result = pipe.receive_packet(packet, CPConnectionPipe::no_time_limit);
    ErrorCode service_code = Error::Success;
    if (result == Error::Success)
        result = read_reply(packet, reply, service_code);
    return service_code != Error::Success ? service_code : result;
}

std::optional<CPCryptoObjectInfo> ask(const CPMessage& request)
{
    QueryPipe pipe;
    if (pipe.open(L"tovex", BusyTime) != Error::Success)
        return std::nullopt;
    CPMSuccessReply welcome;
    const ErrorCode greeted = transact(pipe, CPMHelloReq(), welcome);
    if (greeted != Error::Success && greeted != Error::NotFound)
        return std::nullopt;
    CPMCryptoObjectInfoReply object;
    if (transact(pipe, request, object) != Error::Success)
        return std::nullopt;
    return object.info;
}

}

std::optional<bool> query_container_file(const std::wstring& path)
{
    const std::optional<CPCryptoObjectInfo> container = ask(CPMFileContainerInfoReq(path, uint16_t(English)));
    if (!container)
        return std::nullopt;
    return container->state == Open;
}

std::optional<std::wstring> container_of_drive(wchar_t letter)
{
    const std::optional<CPCryptoObjectInfo> container = ask(CPMLetterDriveInfoReq(uint16_t(letter)));
    if (!container)
        return std::nullopt;
    return container->location;
}
