// HeaderCopies.h
// The header where it stands for good: in an area of AreaSize at the end of a volume or at the start of a container
// file. When power fails while it is written, neither the old nor the new one may be whole, and it holds the only
// key. So a second one stands in the same area, as late as it fits, where readers of the format see random bytes. It
// is written before the first one is touched, and read only when that one is bad. Where the room is short it leaves out
// the description, and then certificates from the last one on: some way to the key survives.
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"

#include <functional>

class IOStream;

// Lets `work` use the area from an offset on. What it has written and flushed is on the
// device when the call returns.
using HeaderAreaAccess = std::function<ErrorCode(size_t offset, const std::function<ErrorCode(IOStream& stream)>& work)>;

ErrorCode read_stored_header(const HeaderAreaAccess& area, CryptoHeaderInfo& info);
// `readable` and `area` are the same one. Fills the whole area: of a longer header that stood there nothing stays, least of
// all the key as it was wrapped for somebody who just lost the access.
ErrorCode write_stored_header(const HeaderAreaAccess& readable, const HeaderAreaAccess& area, const CryptoHeaderInfo& info);

// Of a volume that was formatted anew: what is neither the header nor its copy may belong to files by now.
ErrorCode erase_headers_among_files(const HeaderAreaAccess& readable, const HeaderAreaAccess& area);
