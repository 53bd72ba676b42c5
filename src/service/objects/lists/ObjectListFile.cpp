#include "service/objects/lists/ObjectListFile.h"

ErrorCode ObjectListFile::load(const std::wstring& path, std::vector<CryptoObjectSettings>& stored)
{
    m_path = path;
    const ErrorCode result = load_object_list(path, m_group_name, stored);
    m_may_be_written = result == Error::Success && !path.empty();
    return result;
}

ErrorCode ObjectListFile::save()
{
    return m_may_be_written ? m_saver.save() : Error::InputOutput;
}

ErrorCode ObjectListFile::write()
{
    std::vector<CryptoObjectSettings> present = m_list();
    if (present == m_stored)
        return Error::Success;
    const ErrorCode result =
        save_object_list(m_path, m_group_name, present, m_stored.value_or(std::vector<CryptoObjectSettings>()));
    if (result == Error::Success)
        m_stored = std::move(present);
    else
        m_stored.reset(); // nobody knows what the file has now
    return result;
}
