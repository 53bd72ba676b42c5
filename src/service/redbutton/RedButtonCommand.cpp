#include "service/redbutton/RedButtonCommand.h"

#include <stdexcept>

void RedButtonCommand::reg_action(int slot, std::unique_ptr<RedButtonAction> action)
{
    if (slot < 0 || slot >= int(m_actions.size()))
        throw std::invalid_argument("RedButtonCommand::reg_action: wrong RedButtonAction type.");
    m_actions[slot] = std::move(action);
}

void RedButtonCommand::execute(const UserToken* client) const
{
    for (const auto& action : m_actions) {
        try {
            if (action)
                action->execute(client);
        } catch (...) { // short of memory or threads: the others may still get through
        }
    }
}
