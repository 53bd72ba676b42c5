// PackageSignature.h
// Whether Windows vouches for a file: it is signed, unchanged since, and signed by this publisher, whose certificate
// nobody has revoked. That may take a while: the lists of revoked ones come over the network.
#pragma once

#include <string>

// The publisher is the name that people know the signer by. An empty one has signed nothing.
bool isSignedBy(const std::wstring& path, const std::wstring& publisher);
