// ProxyKey.h
// Users' programs encipher the stored password of their web proxy with a key that the whole installation shares.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// Makes the key when the preferences of the installation have none yet; they are made too.
ErrorCode ensure_proxy_key(const std::wstring& preferences);
