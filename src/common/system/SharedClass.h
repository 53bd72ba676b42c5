// SharedClass.h
// For classes with Q_OBJECT in the parts that lie in vsk_shared.dll. Programs and plug-ins then compare a signal's own
// address, as `connect` does, not that of a jump to it.
#pragma once

#ifdef SHARED_PART
#define SHARED_CLASS
#else
#define SHARED_CLASS __declspec(dllimport)
#endif
