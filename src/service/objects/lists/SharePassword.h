// SharePassword.h
// Passwords of network shares in the options file: readable on this computer only.
#pragma once

#include <QString>
#include <string>

// Empty for an empty password, and for one that the system cannot protect: it is never stored in the clear.
QString protect_share_password(const std::wstring& password);

// Earlier releases stored passwords in the clear: those are taken as they are.
std::wstring open_share_password(const QString& stored);
