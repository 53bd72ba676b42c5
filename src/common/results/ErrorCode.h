// ErrorCode.h
// The result of nearly every operation. The numbers are stored, logged and sent to clients,
// so a value never changes its meaning. Peers may send values that have no name here.
#pragma once

#include <cstdint>

using ErrorCode = uint32_t;

namespace Error {
inline constexpr ErrorCode Success = 0;
inline constexpr ErrorCode Failure = 1;
inline constexpr ErrorCode InvalidArgument = 2;
inline constexpr ErrorCode MalformedData = 3; // or fewer bytes than asked
inline constexpr ErrorCode Busy = 4;
inline constexpr ErrorCode PathNotFound = 5;
inline constexpr ErrorCode NotEnoughData = 6;
inline constexpr ErrorCode AccessDenied = 7;
inline constexpr ErrorCode AlreadyExists = 8;
inline constexpr ErrorCode NothingAvailable = 9;
inline constexpr ErrorCode UnsupportedFormat = 10;
inline constexpr ErrorCode UnsupportedVersion = 11;
inline constexpr ErrorCode WrongKey = 13; // a wrong password too
inline constexpr ErrorCode DigestMismatch = 14;
inline constexpr ErrorCode NotFound = 15;
inline constexpr ErrorCode DriverNotFound = 16; // the disk-encryption driver is not loaded
inline constexpr ErrorCode ErrorReply = 17; // the service answered with an error
inline constexpr ErrorCode OutOfMemory = 18;
inline constexpr ErrorCode NoSpace = 19;
inline constexpr ErrorCode OutOfRange = 20;
inline constexpr ErrorCode Cancelled = 21;
inline constexpr ErrorCode BadLength = 22; // of data that CryptoAPI is given
inline constexpr ErrorCode InputOutput = 23;
inline constexpr ErrorCode NestingLimit = 24;
inline constexpr ErrorCode TimeOut = 25;
inline constexpr ErrorCode PastEnd = 26;
inline constexpr ErrorCode NoDomain = 27;
inline constexpr ErrorCode NotConnected = 28; // or not initialised
inline constexpr ErrorCode Network = 29;
inline constexpr ErrorCode LimitReached = 30;
inline constexpr ErrorCode AddressNotAvailable = 31;
inline constexpr ErrorCode DriveLetterInUse = 32;
inline constexpr ErrorCode NameTooLong = 33;
inline constexpr ErrorCode TooMany = 34;
inline constexpr ErrorCode IsDirectory = 35;
inline constexpr ErrorCode WriteProtected = 36; // or a device error
inline constexpr ErrorCode UnsupportedCertificate = 47; // its key cannot protect another one
inline constexpr ErrorCode CipherNotSupported = 48; // by the disk-encryption driver
inline constexpr ErrorCode BadKey = 49;
inline constexpr ErrorCode NoDevice = 50;
inline constexpr ErrorCode EmptyPassword = 51;
inline constexpr ErrorCode ReadOnlyFile = 52;
inline constexpr ErrorCode AuthenticationFailed = 53; // a directory server refused the login
inline constexpr ErrorCode NotReady = 55; // only an object that is neither busy nor mounted can do this
inline constexpr ErrorCode OtherObject = 57; // the container file carries another object's header
inline constexpr ErrorCode NoPrivateKey = 63;
inline constexpr ErrorCode WrongKeyLength = 65;
inline constexpr ErrorCode PathBufferOverflow = 67;
inline constexpr ErrorCode PortNotConnected = 124; // the filter driver is not there
inline constexpr ErrorCode ReplyNotSent = 125;     // to the filter driver
inline constexpr ErrorCode CommandRefused = 126;   // the filter driver denies access to it
inline constexpr ErrorCode MessageTooShort = 127;  // of the filter driver, without a whole head
// Why the system partition cannot be encrypted, or not be decrypted.
inline constexpr ErrorCode GuidPartitionTable = 128; // the drive has one, which the boot code cannot start from
inline constexpr ErrorCode OtherBootManager = 129;   // the system that it starts elsewhere could not start any more
inline constexpr ErrorCode VolumeShrunk = 130;       // what lies behind its new end would be destroyed
inline constexpr ErrorCode EncryptedByWindows = 134; // by BitLocker, whose loader could not read it any more
inline constexpr ErrorCode OtherStartDrive = 135;    // the computer would never start through the boot code

inline constexpr ErrorCode NoNtfsResize = 131; // the program that makes NTFS file systems smaller is missing
inline constexpr ErrorCode TooManyCertificates = 132; // to protect one object: its header is full
inline constexpr ErrorCode NoStickLauncher = 133; // the program that drives with an opener of their own carry is missing
}

// The ErrorCode of an errno value of the C run time; Failure for the ones that have none.
ErrorCode error_code_from_errno(int error_number);
