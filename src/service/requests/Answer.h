// Answer.h
// Every request gets exactly one reply.
#pragma once

#include "protocol/messages/BaseMessages.h"
#include "service/Session.h"

inline void answer(Session& session, ErrorCode result, const CPMessage& reply = CPMSuccessReply())
{
    if (result == Error::Success)
        session.send(reply);
    else
        session.send(CPMErrorReply(result));
}
