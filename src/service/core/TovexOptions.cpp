#include "service/core/TovexOptions.h"

#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Folders.h"
#include "service/core/CommandLine.h"
#include "service/core/OptionsFile.h"

#include <algorithm>
#include <stdexcept>
#include <windows.h>

namespace {

constexpr size_t longest_path = 260;
constexpr size_t longest_driver_name = 63;

struct Switch {
    std::wstring_view name;
    std::wstring TovexOptions::*option;
    size_t longest_value;
};

constexpr Switch switches[] = {
    {L"-config_file", &TovexOptions::options_file, longest_path},
    {L"-log_db_file", &TovexOptions::log_database_file, longest_path},
    {L"-cert_file", &TovexOptions::certificate_file, longest_path},
    {L"-user_dir", &TovexOptions::user_folder, longest_path},
    {L"-drv_name", &TovexOptions::driver_name, longest_driver_name},
};

std::wstring folder_of_program()
{
    std::wstring folder;
    if (module_folder(folder) != 0)
        throw std::runtime_error("TovexOptions::initDefault() failed");
    folder.pop_back(); // the final "\"
    return folder;
}

}

TovexOptions::TovexOptions()
    : program_folder(folder_of_program()), options_file(program_folder + L"\\tovex.ini"),
      certificate_file(program_folder + L"\\mscf.dat"), shadow_folder(program_folder + L"\\shadow_files")
{
}

ErrorCode TovexOptions::parse(const std::wstring& command_line)
{
    const CommandLine line(command_line);
    const std::vector<std::wstring>& words = line.words();
    if (!line.is_well_formed() || words.empty() || words.front().empty())
        return Error::InvalidArgument;

    for (size_t i = 1; i < words.size(); ++i) {
        const auto option = std::ranges::find(switches, words[i], &Switch::name);
        if (option == std::end(switches))
            continue;
        if (++i == words.size() || words[i].empty() || words[i].size() > option->longest_value)
            return Error::InvalidArgument;
        this->*option->option = words[i];
    }
    return read_options_file();
}

ErrorCode TovexOptions::read_options_file()
{
    // One of an earlier release, or of an administrator's editor, is still for every user's eyes.
    if (path_exists(options_file))
        hide_from_users(options_file);
    const OptionsFile file(options_file);
    OptionsFile::Options options;
    if (const ErrorCode result = file.read_options(options); result != Error::Success)
        return result;
    control_center = options.control_center;
    group = options.group;
    if (!options.shadow_folder.empty())
        shadow_folder = options.shadow_folder;
    skip_auto_mount = options.automount_mode == "no" || options.automount_mode == "skip_once";
    if (options.automount_mode == "skip_once")
        file.write_automount_mode("enable");
    return Error::Success;
}

std::unique_ptr<const TovexOptions> TovexOptionsGlobal::s_options;

void TovexOptionsGlobal::publish(std::unique_ptr<const TovexOptions> options)
{
    s_options = std::move(options);
}

const TovexOptions& TovexOptionsGlobal::instance()
{
    if (!s_options)
        throw std::logic_error("TovexOptionsGlobal has not been intialized");
    return *s_options;
}
