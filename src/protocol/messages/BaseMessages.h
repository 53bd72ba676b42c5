// BaseMessages.h
// The plain replies, the greeting that opens a connection, and the bodies that several
// families share: one object's id, and lists that are asked for page by page.
#pragma once

#include "protocol/messages/Message.h"

using CPMSuccessReply = Message<MessageType::SuccessReply>;

struct ErrorResult {
    ErrorCode result = Error::Success;
    static constexpr auto fields = std::tuple(sent_as<uint16_t>(&ErrorResult::result));
};
using CPMErrorReply = Message<MessageType::ErrorReply, ErrorResult>;

struct ProtocolVersion {
    static constexpr uint16_t current = 1;

    uint16_t version = current;
    static constexpr auto fields = std::tuple(&ProtocolVersion::version);

    ErrorCode check_version() const { return version == current ? Error::Success : Error::UnsupportedVersion; }
};
using CPMHelloReq = Message<MessageType::HelloReq, ProtocolVersion>;

struct CPMId {
    uint32_t object_id = 0;
    static constexpr auto fields = std::tuple(&CPMId::object_id);
};

// Asks for `count` items of a list, from index `start` on.
struct CPMItemsReq {
    uint32_t start = 0;
    uint32_t count = 10;
    static constexpr auto fields = std::tuple(&CPMItemsReq::start, &CPMItemsReq::count);

    void set_range(uint32_t first, uint32_t how_many)
    {
        start = first;
        count = how_many;
    }
};

// One page of a list.
template <class Item> struct CPMItemsBaseReply {
    uint32_t total = 0; // items in the whole list
    std::vector<Item> items;
    static constexpr auto fields = std::tuple(&CPMItemsBaseReply::total, &CPMItemsBaseReply::items);
};

// Ends a page in time: false, and `list` as it was, when the reply would no longer fit a packet.
// Clients ask for the next page by the number of items that they got.
template <class List, class Item> bool add_to_page(const CPMessage& reply, List& list, const Item& item)
{
    list.push_back(item);
    if (reply.fits_packet())
        return true;
    list.pop_back();
    return false;
}
