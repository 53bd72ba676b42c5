#include "crypto/header/CryptoHeaderInfo.h"

void CryptoHeaderInfo::clear()
{
    const Guid kept = guid;
    *this = {};
    guid = kept;
}
