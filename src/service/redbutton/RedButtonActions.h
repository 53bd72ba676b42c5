// RedButtonActions.h
// What the red button does beside closing or destroying the encrypted objects: it destroys files and switches the
// computer off. Nothing is reported: the next action follows whatever became of this one.
#pragma once

#include "common/threads/Mutex.h"
#include "storage/wiping/WipeThread.h"

#include <windows.h>

class UserToken;

// Keeps the wipes that were begun until they end: a changed setting does not cut them short. Every drive has one of its
// own, and so have all servers together: none waits for another that does not answer.
class RunningWipes {
public:
    void begin(std::vector<WipeTarget> targets); // as whoever the calling thread acts as; waits for nothing
    void let_end(uint32_t longest_ms) const;     // before the service ends

private:
    Mutex m_lock;
    std::vector<std::unique_ptr<WipeThread>> m_wipes;
};

// With the rights of `client`; null stands for the service itself.
void destroy_files(const std::vector<std::wstring>& paths, const UserToken* client, RunningWipes& wipes);

// At once and forced: no program is asked.
using ShutdownCall = decltype(&InitiateSystemShutdownA);
void switch_computer_off(uint8_t options, ShutdownCall shut_down);
