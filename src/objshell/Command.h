// Command.h
// The one job that a start of the program is for, as its command line tells it.
#pragma once

#include <QString>
#include <optional>
#include <string>
#include <vector>

struct Command {
    enum Job : wchar_t {
        OpenContainer = L'm',
        CloseContainer = L'u',
        OpenContainerAndShow = L'd',
        OpenDisk = L'i',
        AutoMount = L'a',
        Wipe = L'w',
    };

    Job job;
    QString path;        // of the container
    uint32_t object = 0; // the disk's number
    std::vector<std::wstring> files; // to wipe
};

// Of several jobs the last one counts. Nothing for a command line without any, or one that cannot be understood.
// A single "-" in place of files means that their paths are on the standard input, see ctxmenu/Launch.h.
std::optional<Command> readCommand(const std::vector<std::wstring>& arguments);
