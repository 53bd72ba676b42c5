#include "service/objects/CryptoObjectTypes.h"

#include "boot/SystemPartition.h"

#include <algorithm>

bool can_be_typed_at_start(const std::wstring& password)
{
    return password.size() <= BootPassword::Longest && std::ranges::all_of(password, BootPassword::has_key_for);
}

void CryptoObjectCreateParams::wipe_secrets()
{
    key.wipe();
    password.wipe();
}

ErrorCode CryptoObjectCreateParams::validate() const
{
    if (password.empty() && certificates.empty() && cert_serials.empty())
        return Error::NothingAvailable;
    if (kind == CryptoObjectKind::SystemDisk && !can_be_typed_at_start(password))
        return Error::InvalidArgument;
    return drive_letter >= 'A' && drive_letter <= 'Z' ? Error::Success : Error::Failure;
}
