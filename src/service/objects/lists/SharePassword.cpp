#include "service/objects/lists/SharePassword.h"

#include "common/memory/LocalMemory.h"

#include <QByteArray>
#include <windows.h>

#include <dpapi.h>

namespace {

const QString Marker = QStringLiteral("{protected}");

}

QString protect_share_password(const std::wstring& password)
{
    if (password.empty())
        return {};
    DATA_BLOB clear{static_cast<DWORD>(password.size() * sizeof(wchar_t)),
                    reinterpret_cast<BYTE*>(const_cast<wchar_t*>(password.data()))};
    DATA_BLOB hidden{};
    if (!CryptProtectData(&clear, L"", nullptr, nullptr, nullptr, CRYPTPROTECT_LOCAL_MACHINE | CRYPTPROTECT_UI_FORBIDDEN,
                          &hidden))
        return {};
    const LocalMemory<> owner(hidden.pbData);
    const QByteArray bytes(reinterpret_cast<const char*>(hidden.pbData), static_cast<int>(hidden.cbData));
    return Marker + QString::fromLatin1(bytes.toBase64());
}

std::wstring open_share_password(const QString& stored)
{
    if (!stored.startsWith(Marker))
        return stored.toStdWString();
    QByteArray bytes = QByteArray::fromBase64(stored.mid(Marker.size()).toLatin1());
    DATA_BLOB hidden{static_cast<DWORD>(bytes.size()), reinterpret_cast<BYTE*>(bytes.data())};
    DATA_BLOB clear{};
    if (!CryptUnprotectData(&hidden, nullptr, nullptr, nullptr, nullptr, CRYPTPROTECT_UI_FORBIDDEN, &clear))
        return {};
    const LocalMemory<> owner(clear.pbData);
    std::wstring password(reinterpret_cast<const wchar_t*>(clear.pbData), clear.cbData / sizeof(wchar_t));
    SecureZeroMemory(clear.pbData, clear.cbData);
    return password;
}
