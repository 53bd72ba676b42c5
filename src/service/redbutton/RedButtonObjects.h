// RedButtonObjects.h
// What the red button does to the encrypted objects. Every storage has a thread of its own, since one that does not
// answer must keep no other key. Nor must one object: when its turn takes longer than a second, another thread goes on
// with the rest of the storage. Whatever fails with one object, the next one's turn comes.
#pragma once

#include "storage/wiping/WipeThread.h"

class CryptoObjectManager;
struct RedButtonPress;

// The options are those of RedButtonCryptoObjectsConfig. Returns when all objects are closed, without waiting for their
// scripts. Those that are destroyed have lost their keys by then, and the answer is what there is left to wipe of them.
// Only those are destroyed that both may use who armed the button and who presses it; the others are closed.
// The system partition stays as it is.
std::vector<WipeTarget> close_or_destroy_objects(uint8_t options, const RedButtonPress& press, CryptoObjectManager& disks,
                                                 CryptoObjectManager& containers);
