#include "crypto/header/HeaderFormat.h"

#include "common/results/ErrorCodeException.h"

namespace {

using Info = CryptoHeaderInfo;

size_t always(const Info&) { return 1; }
size_t never(const Info&) { return 0; } // only old headers have it
size_t when_transforming(const Info& info) { return info.is_transforming() ? 1 : 0; }

constexpr HeaderSection block_cipher{1, "BlockCipher", always,
    [](const Info& info, size_t, FormatStream& out) {
        out.write_u16(static_cast<uint16_t>(info.cipher_id));
        out.write_u32(static_cast<uint32_t>(info.cipher_param));
    },
    [](Info& info, FormatStream& in) {
        info.cipher_id = in.read_u16();
        info.cipher_param = in.read_u32();
    }};

constexpr HeaderSection description{2, "Description", always,
    [](const Info& info, size_t, FormatStream& out) { out.write_wstring(info.description); },
    [](Info& info, FormatStream& in) { info.description = in.read_wstring(); }};

constexpr HeaderSection password{3, "Password",
    [](const Info& info) -> size_t { return info.password.empty() ? 0 : 1; },
    [](const Info& info, size_t, FormatStream& out) { info.password.write(*out.backend()); },
    [](Info& info, FormatStream& in) { info.password.read(*in.backend()); }};

constexpr HeaderSection old_certs{4, "Certs", never, nullptr,
    [](Info& info, FormatStream& in) {
        KeyContainerCert group;
        group.read_old(*in.backend());
        info.certs.append(std::move(group));
    }};

constexpr HeaderSection old_master{5, "Master certs", never, nullptr,
    [](Info& info, FormatStream& in) { info.master.read_old(*in.backend()); }};

constexpr HeaderSection data_size{7, "Data", always,
    [](const Info& info, size_t, FormatStream& out) { out.write_u64(info.data_size); },
    [](Info& info, FormatStream& in) { info.data_size = in.read_u64(); }};

constexpr HeaderSection transform_unit{8, "Transform unit", when_transforming,
    [](const Info& info, size_t, FormatStream& out) { out.write_u32(static_cast<uint32_t>(info.transform_second)); },
    [](Info& info, FormatStream& in) {
        info.transform_second = in.read_u32();
        info.data_type = 1;
    }};

constexpr HeaderSection creation_date{9, "Creation date", always,
    [](const Info& info, size_t, FormatStream& out) { out.write_u64(static_cast<uint64_t>(info.created.time)); },
    [](Info& info, FormatStream& in) { info.created = DateTime(static_cast<int64_t>(in.read_u64()), 0); }};

constexpr HeaderSection guid{10, "Guid", always,
    [](const Info& info, size_t, FormatStream& out) {
        out.write_u16(sizeof info.guid);
        info.guid.write(out);
    },
    [](Info& info, FormatStream& in) {
        in.read_u16();
        info.guid.read(in);
    }};

constexpr HeaderSection certs{12, "Certs",
    [](const Info& info) { return info.certs.size(); },
    [](const Info& info, size_t index, FormatStream& out) { info.certs.groups()[index].write(*out.backend()); },
    [](Info& info, FormatStream& in) {
        KeyContainerCert group;
        group.read(*in.backend());
        info.certs.append(std::move(group));
    }};

constexpr HeaderSection master{13, "Master certs",
    [](const Info& info) -> size_t { return info.master.empty() ? 0 : 1; },
    [](const Info& info, size_t, FormatStream& out) { info.master.write(*out.backend()); },
    [](Info& info, FormatStream& in) { info.master.read(*in.backend()); }};

constexpr HeaderSection block_cipher_mode{14, "BlockCipherMode", always,
    [](const Info& info, size_t, FormatStream& out) { out.write_u16(static_cast<uint16_t>(info.cipher_mode)); },
    [](Info& info, FormatStream& in) {
        info.cipher_mode = in.read_u16();
        if (info.cipher_mode > 5)
            throw ErrorCodeException(Error::MalformedData, "readBlockCipherMode() failed");
    }};

constexpr HeaderSection data_area{15, "Data", always,
    [](const Info& info, size_t, FormatStream& out) {
        out.write_u16(static_cast<uint16_t>(info.data_type));
        out.write_u64(info.data_offset);
        out.write_u64(info.data_size);
    },
    [](Info& info, FormatStream& in) {
        info.data_type = in.read_u16();
        if (info.data_type > 3)
            throw ErrorCodeException(Error::MalformedData, "readData failed()");
        info.data_offset = in.read_u64();
        info.data_size = in.read_u64();
    }};

constexpr HeaderSection transform{16, "Transform", when_transforming,
    [](const Info& info, size_t, FormatStream& out) {
        out.write_u64(info.transform_first);
        out.write_u64(info.transform_second);
    },
    [](Info& info, FormatStream& in) {
        info.transform_first = in.read_u64();
        info.transform_second = in.read_u64();
    }};

constexpr HeaderSection sections_v3[] = {block_cipher, description, data_size, creation_date,  guid,     password,
                                         certs,        master,      transform_unit, old_certs, old_master};
constexpr HeaderSection sections_v4[] = {guid,      creation_date, description, block_cipher, block_cipher_mode,
                                         data_area, transform,     password,    certs,        master};

}

constinit const HeaderFormat header_format_v3{{0, 3}, 2, sections_v3};
constinit const HeaderFormat header_format_v4{{0, 4}, 0, sections_v4};
