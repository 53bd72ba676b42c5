#include "objshell/wiping/FileWipeConsoleTask.h"

#include "common/paths/DirectoryWalker.h"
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
    // Leaves the path of the entry that ended the wipe.
    class FileSystemComponentProc final : public DirectoryWalker::ItemProc {
    public:
        FileSystemComponentProc(const WipeAlgorithm& algorithm, TaskController& controller, std::wstring& failed_path)
            : m_wiper(algorithm), m_controller(controller), m_failed_path(failed_path)
        {
        }
        ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW&) override
        {
            const ErrorCode result = m_wiper.wipe_item(path, &m_controller);
            if (result != Error::Success)
                m_failed_path = path;
            return result;
        }

    private:
        const TreeWiper m_wiper;
        TaskController& m_controller;
        std::wstring& m_failed_path;
    } wipe(*m_algorithm, controller(), m_failed_path);

    DirectoryWalker walker(nullptr, &wipe);
    for (const std::wstring& path : m_paths) {
        const ErrorCode result = walker.walk(path);
        if (result != Error::Success && m_failed_path.empty())
            m_failed_path = path;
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
