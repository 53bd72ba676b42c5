// Message.h
// A message class is a type code and a body. The body is a record that lists its fields once,
// in wire order; several messages may have the same body.
//
//     struct ObjectAtLetter {
//         uint32_t object_id = 0;
//         uint8_t letter = 0;
//         static constexpr auto fields = std::tuple(&ObjectAtLetter::object_id, &ObjectAtLetter::letter);
//     };
//     using CPMDiskMountByComputerCertsReq = Message<MessageType::DiskMountByComputerCertsReq, ObjectAtLetter>;
//
//     CPMDiskMountByComputerCertsReq request(5, 'E');
#pragma once

#include "protocol/messages/CPMessage.h"
#include "protocol/records/RecordFields.h"

#include <concepts>
#include <type_traits>
#include <utility>

struct EmptyBody {
    static constexpr std::tuple<> fields{};
};

template <CPType Code, class Body = EmptyBody> class Message : public CPMessage, public Body {
public:
    static constexpr CPType code = Code;

    Message() : CPMessage(Code) {}

    // Takes the body's fields in the order of their declaration, or the body itself.
    template <class First, class... Rest>
        requires(!std::derived_from<std::remove_cvref_t<First>, Message>)
    explicit Message(First&& first, Rest&&... rest)
        : CPMessage(Code), Body(std::forward<First>(first), std::forward<Rest>(rest)...)
    {
    }

    void write(FormatStream& stream) const override { write_value(stream, static_cast<const Body&>(*this)); }
    void read(FormatStream& stream) override { read_value(stream, static_cast<Body&>(*this)); }
};
