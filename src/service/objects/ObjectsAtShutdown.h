// ObjectsAtShutdown.h
// How the service leaves the open objects behind at its end.
#pragma once

#include <chrono>

class CryptoObjectManager;

// Closes them one after another, as their users would. When that takes longer than `patience`, because of a disk that does
// not answer or a script that goes on and on, all others are closed at once. From then on nobody waits for scripts.
void close_for_shutdown(CryptoObjectManager& containers, CryptoObjectManager& disks, std::chrono::milliseconds patience);
