#include "objshell/wiping/FileWipeConsoleTask.h"

#include "common/settings/WipeAlgorithmNames.h"
#include "common/text/TextFormat.h"
#include "storage/wiping/TreeWiper.h"

#include <stdexcept>

namespace {

std::unique_ptr<WipeAlgorithm> make_algorithm(WipeAlgorithmId id)
{
    ErrorCode error = Error::Success;
    std::unique_ptr<WipeAlgorithm> algorithm = WipeAlgorithm::create(id, error);
    if (!algorithm)
        throw std::runtime_error("Wrong algorithm type");
    return algorithm;
}

WipeText text_of(ErrorCode error)
{
    switch (error) {
    case Error::Busy: return WipeText::InUse;
    case Error::PathNotFound: return WipeText::NotFound;
    case Error::AccessDenied: return WipeText::NoRights;
    case Error::Cancelled: return WipeText::Cancelled;
    case Error::InputOutput: return WipeText::InputOutput;
    case Error::WriteProtected: return WipeText::WriteProtected;
    default: return WipeText::DeleteFailed;
    }
}

}

FileWipeConsoleTask::FileWipeConsoleTask(std::vector<std::wstring> paths, WipeAlgorithmId algorithm)
    : m_paths(std::move(paths)), m_algorithm(make_algorithm(algorithm))
{
}

ErrorCode FileWipeConsoleTask::main()
{
    TreeWiper wiper(*m_algorithm);
    const auto end_here = [this](const std::wstring& path, ErrorCode) {
        m_failed_path = path;
        return false;
    };
    for (const std::wstring& path : m_paths) {
        const ErrorCode result = wiper.wipe(path, &controller(), end_here);
        if (result != Error::Success)
            return result;
    }
    return Error::Success;
}

std::wstring FileWipeConsoleTask::error_text(uint32_t language) const
{
    return wipe_error_text(error(), language, m_failed_path);
}

std::wstring wipe_error_text(ErrorCode error, uint32_t language, std::wstring path)
{
    if (error == Error::Success)
        return {};
    to_backslashes(path);
    return wipe_text(text_of(error), language) + (L"\n\n" + path);
}
