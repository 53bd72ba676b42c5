#include "protocol/records/KeyRecords.h"

void ComputerInfo::validate() const
{
    if (state > 1)
        throw ErrorCodeException(Error::InvalidArgument, "ComputerInfo::read() failed: wrong state value.");
}

void KeysListItem::validate() const
{
    if (encryption_algorithm < 1 || encryption_algorithm > 8) {
        throw ErrorCodeException(Error::InvalidArgument,
                                 "CPMKeysListReply::read_items: Wrong encryption algorithm value.");
    }
}
