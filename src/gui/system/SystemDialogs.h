// SystemDialogs.h
// Dialogs of Windows, over the active window. They show their own errors.
#pragma once

#include <QString>
#include <windows.h>

#include <wincrypt.h>

void showFileProperties(const QString& path);
void viewCertificate(PCCERT_CONTEXT certificate);
