// StorageTurns.h
// Work on many objects in a hurry. Every storage has a thread of its own, since one that does not answer must hold up no
// other. Nor must one object: when its turn takes longer than a second, another thread goes on with the rest of the storage.
// Whatever fails with one object, the next one's turn comes.
#pragma once

#include "service/objects/CryptoObject.h"

#include <functional>

using ObjectStep = std::function<void(CryptoObject&)>;

// On each storage every step for all objects before the next step. Returns when every turn has ended.
void take_turns(const std::vector<std::shared_ptr<CryptoObject>>& objects, const std::vector<ObjectStep>& steps);
