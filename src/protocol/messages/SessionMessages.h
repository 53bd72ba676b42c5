// SessionMessages.h
// What concerns a client's session as such: its running task, named parameters of the service,
// the user's permissions and the central management.
#pragma once

#include "protocol/messages/Message.h"

// TaskProgressReply answers for the session's task, also after its end.
struct TaskProgressInfo {
    enum State : uint8_t { NotStarted = 0, Running = 1, Done = 2, Cancelled = 3, Failed = 4 };

    uint8_t state = NotStarted;
    uint16_t stage_count = 0;
    uint16_t current_stage = 0; // from 1
    uint64_t stage_total = 0;
    uint64_t stage_position = 0;
    ErrorCode error = Error::Success;

    static constexpr auto fields =
        std::tuple(&TaskProgressInfo::state, &TaskProgressInfo::stage_count, &TaskProgressInfo::current_stage,
                   &TaskProgressInfo::stage_total, &TaskProgressInfo::stage_position,
                   sent_as<uint16_t>(&TaskProgressInfo::error));
};
using CPMTaskProgressReq = Message<MessageType::TaskProgressReq>;
using CPMTaskProgressReply = Message<MessageType::TaskProgressReply, TaskProgressInfo>;
using CPMTaskCancelReq = Message<MessageType::TaskCancelReq>;

// Asks the session's task for its result, with a request of the type that started it.
class WrappedRequest {
public:
    static constexpr uint64_t LargestPayload = 10000;

    WrappedRequest() = default;
    explicit WrappedRequest(const CPMessage& request); // raises what packing it answers

    std::vector<uint8_t> payload; // of a packet: type code and body

    void write(FormatStream& stream) const { stream.write_bytes(payload); }
    void read(FormatStream& stream); // raises NotEnoughData when the payload is cut short
};
using CPMTaskReq = Message<MessageType::TaskReq, WrappedRequest>;

struct ParameterName {
    uint8_t group = 0;
    std::wstring name;

    static constexpr auto fields = std::tuple(&ParameterName::group, &ParameterName::name);
};

// Each parameter uses one of the three.
struct ParameterValue {
    uint64_t number = 0;
    std::wstring text;
    std::vector<uint8_t> data;

    static constexpr auto fields =
        std::tuple(&ParameterValue::number, &ParameterValue::text, &ParameterValue::data);
};

struct NamedParameter : ParameterName, ParameterValue {
    static constexpr auto fields = std::tuple_cat(ParameterName::fields, ParameterValue::fields);
};
using CPMGetParamReq = Message<MessageType::GetParamReq, ParameterName>;
using CPMGetParamReply = Message<MessageType::GetParamReply, ParameterValue>;
using CPMSetParamReq = Message<MessageType::SetParamReq, NamedParameter>;

struct PermissionBits {
    uint64_t permissions = 0;
    static constexpr auto fields = std::tuple(&PermissionBits::permissions);
};
using CPMPermissionsReq = Message<MessageType::PermissionsReq>;
using CPMPermissionsReply = Message<MessageType::PermissionsReply, PermissionBits>;

struct ControlModeInfo {
    uint8_t control_mode = 0;
    uint8_t management_state = 0;
    std::string management_address;

    static constexpr auto fields = std::tuple(&ControlModeInfo::control_mode, &ControlModeInfo::management_state,
                                              &ControlModeInfo::management_address);
};
using CPMControlModeInfoReq = Message<MessageType::ControlModeInfoReq>;
using CPMControlModeInfoReply = Message<MessageType::ControlModeInfoReply, ControlModeInfo>;
