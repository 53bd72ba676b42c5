// RedButtonObjects.h
// What the red button does to the encrypted objects. Every storage has a thread of its own, since one that does not
// answer must keep no other key. Whatever fails with one object, the next one's turn comes.
#pragma once

#include "storage/wiping/WipeThread.h"

class CryptoObjectManager;

// The options are those of RedButtonCryptoObjectsConfig. Returns when all objects are closed, without waiting for their
// scripts. Those that are destroyed have lost their keys by then, and the answer is what there is left to wipe of them.
// The system partition stays as it is.
std::vector<WipeTarget> close_or_destroy_objects(uint8_t options, CryptoObjectManager& disks, CryptoObjectManager& containers);
