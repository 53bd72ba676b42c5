#include "common/text/Base64.h"

#include <QByteArray>

std::string base64_encode(const void* bytes, size_t count)
{
    return QByteArray::fromRawData(static_cast<const char*>(bytes), static_cast<int>(count)).toBase64().toStdString();
}

std::string base64_decode(const std::string& text)
{
    const size_t end = text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/");
    return QByteArray::fromBase64(QByteArray::fromStdString(text.substr(0, end))).toStdString();
}
