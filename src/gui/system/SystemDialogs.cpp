#include "gui/system/SystemDialogs.h"

#include <QApplication>
#include <QDir>
#include <QWidget>

#include <prsht.h>
#include <shlobj.h>

#include <cryptuiapi.h>

namespace {

HWND active_window()
{
    const QWidget* window = QApplication::activeWindow();
    return window ? reinterpret_cast<HWND>(window->winId()) : nullptr;
}

}

void showFileProperties(const QString& path)
{
    const QString native = QDir::toNativeSeparators(path);
    SHObjectProperties(active_window(), SHOP_FILEPATH, reinterpret_cast<const wchar_t*>(native.utf16()), nullptr);
}

void viewCertificate(PCCERT_CONTEXT certificate)
{
    CryptUIDlgViewContext(CERT_STORE_CERTIFICATE_CONTEXT, certificate, active_window(), nullptr, 0, nullptr);
}
