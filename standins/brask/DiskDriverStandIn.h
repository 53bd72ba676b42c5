// DiskDriverStandIn.h
// The stand-in of the disk-encryption driver, for tests and the demonstration: starts it in the current
// Windows and tells it how to answer. "brask.sys" lies beside the program.
#pragma once

#include "common/results/ErrorCode.h"
#include "standins/brask/StandInControl.h"

#include <cstdint>
#include <string>
#include <vector>

namespace DriverRequest {
inline constexpr uint32_t Attach = 0x22E004;
inline constexpr uint32_t Detach = 0x22E008;
inline constexpr uint32_t Query = 0x22E00C;
inline constexpr uint32_t ListCiphers = 0x22E014;
}

namespace DriverStatus {
inline constexpr uint32_t Success = 0; // without doing anything: an attach shows no drive letter
inline constexpr uint32_t LetterInUse = 0xE0040002;
inline constexpr uint32_t BadFormat = 0xE0040006;
inline constexpr uint32_t CipherNotSupported = 0xE004000A;
inline constexpr uint32_t AccessDenied = 0xC0000022;
inline constexpr uint32_t PathNotFound = 0xC000003A;
inline constexpr uint32_t SharingViolation = 0xC0000043;
inline constexpr uint32_t Busy = 0x80000011;
inline constexpr uint32_t Unsuccessful = 0xC0000001;
}

// Every way in which the driver refuses, and what it means to the service.
struct DriverRefusal {
    uint32_t status;
    ErrorCode result;
};
inline constexpr DriverRefusal driver_refusals[] = {
    {DriverStatus::LetterInUse, Error::DriveLetterInUse},
    {DriverStatus::BadFormat, Error::UnsupportedFormat},
    {DriverStatus::CipherNotSupported, Error::CipherNotSupported},
    {DriverStatus::PathNotFound, Error::NoDevice},
    {DriverStatus::SharingViolation, Error::Busy},
    {DriverStatus::Busy, Error::Busy},
    {DriverStatus::AccessDenied, Error::AccessDenied},
    {DriverStatus::Unsuccessful, Error::Failure},
};

class DiskDriverStandIn {
public:
    // Both raise std::runtime_error when they fail. A driver that runs already is taken as it is.
    DiskDriverStandIn();
    void stop();

    // The next `times` requests with the control code end with the status and nothing else happens.
    void answer(uint32_t request, uint32_t status, uint32_t times = 1);

    // What the query of an attached volume tells from now on.
    void set_conversion(uint16_t volume, uint64_t end, uint64_t position, bool active);
    void set_ciphers(const std::vector<uint16_t>& ids);

    // The record of the last attach request, key included.
    std::vector<uint8_t> last_attach() const;

    // The letters of the attached volumes, "FX".
    std::string letters() const;
};
