// StaysAwake.h
// While one lives, the computer doesn't fall asleep by itself: a removable drive would come back as another device,
// with only a part of the work done. It belongs to the thread that made it.
#pragma once

#include <windows.h>

class StaysAwake {
public:
    StaysAwake() : m_before(SetThreadExecutionState(ES_CONTINUOUS | ES_SYSTEM_REQUIRED)) {}
    ~StaysAwake() { SetThreadExecutionState(ES_CONTINUOUS | m_before); }
    StaysAwake(const StaysAwake&) = delete;
    StaysAwake& operator=(const StaysAwake&) = delete;

private:
    const EXECUTION_STATE m_before;
};
