#include "service/objects/CryptoObjectTypes.h"

void CryptoObjectCreateParams::wipe_secrets()
{
    key.wipe();
    password.wipe();
}

ErrorCode CryptoObjectCreateParams::validate() const
{
    if (password.empty() && certificates.empty() && cert_serials.empty())
        return Error::NothingAvailable;
    return drive_letter >= 'A' && drive_letter <= 'Z' ? Error::Success : Error::Failure;
}
