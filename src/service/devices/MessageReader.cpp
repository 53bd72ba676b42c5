#include "service/devices/MessageReader.h"

std::span<const uint8_t> MessageReader::take(uint64_t size)
{
    m_failed |= size > m_left.size();
    if (m_failed)
        return {};
    const std::span<const uint8_t> taken = m_left.first(size);
    m_left = m_left.subspan(size);
    return taken;
}

std::wstring MessageReader::text()
{
    const std::span<const uint8_t> bytes = data();
    m_failed |= bytes.size() == 1; // not even one unit of UTF-16
    std::wstring text(bytes.size() / sizeof(wchar_t), L'\0');
    if (!text.empty())
        std::memcpy(text.data(), bytes.data(), text.size() * sizeof(wchar_t));
    return text;
}

std::wstring MessageReader::path()
{
    std::wstring path = text();
    path.resize(std::min(path.find(L'\0'), path.size()));
    return path;
}
