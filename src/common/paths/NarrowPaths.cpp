#include "common/paths/NarrowPaths.h"

#include "common/paths/Folders.h"
#include "common/text/TextConversion.h"

#include <cctype>
#include <cstring>

namespace {

constexpr const char* Separators = "\\/";

}

const char* path_extension(const char* path)
{
    const char* name = path_file_name(path);
    const char* point = std::strrchr(name, '.');
    return point ? point : name + std::strlen(name);
}

const char* path_file_name(const char* path)
{
    return path + (std::string(path).find_last_of(Separators) + 1);
}

const char* path_last_two(const char* path)
{
    const std::string text = path;
    const size_t last = text.find_last_of(Separators);
    const size_t second = last == std::string::npos || last == 0 ? std::string::npos : text.find_last_of(Separators, last - 1);
    return path + (second == std::string::npos ? text.size() : second + 1);
}

std::string path_folder(const std::string& path)
{
    const size_t end = path.find_last_not_of(Separators);
    const size_t separator = end == std::string::npos ? end : path.find_last_of(Separators, end);
    return separator == std::string::npos ? std::string() : path.substr(0, separator);
}

bool in_drive_root(const std::string& path)
{
    return path.size() >= 3 && std::isalpha(static_cast<unsigned char>(path[0])) && path[1] == ':'
        && path.find_first_of(Separators) == 2 && path.find_last_of(Separators) == 2;
}

std::string path_beside_command(const std::string& command_line, const std::string& file_name)
{
    const size_t start = command_line.find_first_not_of(" \t\r\n\v\f");
    std::string program = start == std::string::npos ? std::string() : command_line.substr(start);
    size_t end = program.find(' ');
    if (program.starts_with('"')) {
        program.erase(0, 1);
        end = program.find('"');
        if (end == std::string::npos)
            end = program.find(' ');
    }
    program.erase(std::min(end, program.size()));
    const size_t separator = program.find_last_of(Separators);
    return separator == std::string::npos ? file_name : program.substr(0, separator) + '\\' + file_name;
}

ErrorCode create_directories_a(const std::string& path)
{
    std::wstring wide;
    return ansi_to_wide(path, wide) == 0 ? create_directories(wide) : Error::Failure;
}
