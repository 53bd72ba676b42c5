// TovexOptions.h
// How the service was told to start: by its command line and by the options file beside the program.
#pragma once

#include "common/results/ErrorCode.h"

#include <memory>
#include <string>

struct TovexOptions {
    std::wstring program_folder;
    std::wstring options_file;
    std::wstring log_database_file; // accepted, but the logger's own settings name its database
    std::wstring certificate_file;
    std::wstring user_folder;
    std::wstring shadow_folder;
    std::wstring group;
    std::wstring driver_name = L"BRASK_Driver";
    std::string control_center;
    bool skip_auto_mount = false;

    TovexOptions(); // defaults; the files lie beside the program

    // The options file is the one that the command line names, and what the command line says holds
    // over the file. InvalidArgument for a bad command line, else what was wrong with the file.
    ErrorCode parse(const std::wstring& command_line);

private:
    ErrorCode read_options_file();
};

// The options of this process. They are published once, while the service starts.
class TovexOptionsGlobal {
public:
    static void publish(std::unique_ptr<const TovexOptions> options);
    static const TovexOptions& instance(); // raises std::logic_error before that

private:
    static std::unique_ptr<const TovexOptions> s_options;
};
