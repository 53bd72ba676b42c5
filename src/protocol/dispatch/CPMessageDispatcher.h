// CPMessageDispatcher.h
// Takes a packet to the member function that handles its type of request. It is filled before the
// first packet arrives and only read from then on, by several threads at once.
//
//     void DiskInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
//     {
//         dispatcher.add_handler(&DiskInterface::add_disk, *this); // void add_disk(const CPMDiskAddReq&, Session&)
//     }
#pragma once

#include "protocol/messages/CPMessage.h"

#include <memory>
#include <vector>

template <class Session> class CPMessageDispatcher {
public:
    // Owns the member functions that handle a group of requests; outlives the dispatcher.
    class Resource {
    public:
        virtual ~Resource() = default;
        virtual void register_handlers(CPMessageDispatcher& dispatcher) = 0;
    };

    void add_resource(Resource& resource) { resource.register_handlers(*this); }

    // The handler sends the reply itself. Of two handlers for one type the first is called.
    template <class Interface, class Request>
    void add_handler(void (Interface::*member)(const Request&, Session&), Interface& interface)
    {
        add_handler_for<Request>(member, interface);
    }
    template <class Interface, class Request>
    void add_handler(void (Interface::*member)(const Request&, Session&) const, const Interface& interface)
    {
        add_handler_for<Request>(member, interface);
    }

    // The same for a function that takes the body which several types of request share.
    //
    //     dispatcher.add_handler_for<CPMDiskUnmountReq>(&DiskInterface::on_unmount, *this); // const ObjectUnmount&
    template <class Request, class Member, class Interface> void add_handler_for(Member member, Interface& interface)
    {
        m_handlers.push_back(std::make_unique<SpecialHandler<Request, Member, Interface>>(member, interface));
    }

    // NotFound when nobody handles the packet's type, MalformedData when the request cannot be read.
    // An exception of the handler goes on to the caller.
    ErrorCode dispatch(const NetPacket& packet, Session& session) const;

private:
    class Handler {
    public:
        explicit Handler(CPType type) : m_type(type) {}
        virtual ~Handler() = default;
        virtual ErrorCode handle(const NetPacket& packet, Session& session) const = 0;

        CPType type() const { return m_type; }

    private:
        CPType m_type;
    };

    template <class Request, class Member, class Interface> class SpecialHandler final : public Handler {
    public:
        SpecialHandler(Member member, Interface& interface)
            : Handler(Request::code), m_member(member), m_interface(interface)
        {
        }

        ErrorCode handle(const NetPacket& packet, Session& session) const override
        {
            Request request;
            const ErrorCode result = request.read_packet(packet);
            if (result == Error::Success)
                (m_interface.*m_member)(request, session);
            return result;
        }

    private:
        Member m_member;
        Interface& m_interface;
    };

    std::vector<std::unique_ptr<const Handler>> m_handlers;
};

template <class Session>
ErrorCode CPMessageDispatcher<Session>::dispatch(const NetPacket& packet, Session& session) const
{
    CPType type;
    if (CPMessage::peek_type(packet, type) != Error::Success)
        return Error::MalformedData;
    for (const auto& handler : m_handlers) {
        if (handler->type() != type)
            continue;
        const ErrorCode result = handler->handle(packet, session);
        return result == Error::Success || result == Error::NotFound ? result : Error::MalformedData;
    }
    return Error::NotFound;
}
