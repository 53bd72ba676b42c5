// drive_user.cpp
// Plays people at a computer with a removable drive, and the filter driver that watches them:
//     drive_user E FOLDER NUMBER SCRIPT...
// waits for the service, plugs FOLDER in as drive E: with the disk's NUMBER, lets everybody do what their script
// says, all at the same time, and pulls the drive out. The lines of a script, names without blanks:
//     copy SOURCE NAME | write NAME OFFSET TEXT | size NAME BYTES | rename NAME NEW | delete NAME | close NAME
// It ends with 0 when the service has followed everything.
#include "standins/fltlib/RemovableDrive.h"

#include <atomic>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

bool do_line(RemovableDrive& drive, const std::string& line)
{
    std::istringstream words(line);
    std::string verb, name, text;
    uint64_t number = 0;
    words >> verb >> name;
    const auto wide = [](const std::string& path) { return std::filesystem::path(path).wstring(); };
    if (verb == "copy")
        return words >> text && drive.copy_in(wide(name), wide(text));
    if (verb == "write")
        return words >> number >> text && drive.write(wide(name), number, text);
    if (verb == "size")
        return words >> number && drive.set_size(wide(name), number);
    if (verb == "rename")
        return words >> text && drive.rename(wide(name), wide(text));
    if (verb == "delete")
        return drive.remove(wide(name));
    return verb == "close" && drive.close(wide(name));
}

}

int wmain(int count, wchar_t** arguments)
{
    if (count < 5)
        return 2;
    DeviceFilterStandIn driver;
    driver.take_commands(1); // the service's greeting
    RemovableDrive drive(driver, arguments[1][0], arguments[2], uint32_t(std::wcstoul(arguments[3], nullptr, 10)));
    if (drive.plug_in().size() != 2)
        return 1;
    std::atomic<bool> all_followed = true;
    std::vector<std::thread> users;
    for (int i = 4; i < count; ++i) {
        users.emplace_back([&, script = arguments[i]] {
            std::ifstream lines{std::filesystem::path(script)};
            for (std::string line; std::getline(lines, line);)
                if (!do_line(drive, line))
                    all_followed = false;
        });
    }
    for (std::thread& user : users)
        user.join();
    drive.pull_out();
    return all_followed ? 0 : 1;
}
