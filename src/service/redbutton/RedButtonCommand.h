// RedButtonCommand.h
// The actions that a press of the red button runs, in the order of their slots. Keys go first.
#pragma once

#include "service/redbutton/RedButtonAction.h"

#include <array>

class RedButtonCommand {
public:
    enum Slot { First = 0, CryptoObjects = 1, Files = 2, Computer = 3 };

    // Replaces the slot's action; null empties it. Raises std::invalid_argument for a slot that does not exist.
    void reg_action(int slot, std::unique_ptr<RedButtonAction> action);

    // On the calling thread. An action that fails does not keep the others.
    void execute(const UserToken* client) const;

private:
    std::array<std::unique_ptr<RedButtonAction>, 4> m_actions;
};
