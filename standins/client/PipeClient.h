// PipeClient.h
// A client that connects as it is made. Without a server it is not open.
#pragma once

#include "protocol/pipe/CPClientConnectionPipe.h"

#include <windows.h>

class PipeClient final : public CPClientConnectionPipe {
public:
    explicit PipeClient(const std::wstring& name) { open(name, 30000); }
};
