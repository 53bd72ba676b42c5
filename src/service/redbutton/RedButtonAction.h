// RedButtonAction.h
// One thing that the red button does. Actions copy what they need of the settings when they are made.
#pragma once

#include "protocol/records/RedButtonSettings.h"

#include <memory>

class UserToken;

class RedButtonAction {
public:
    // Makes the action for the encrypted objects, which the red button itself does not know.
    class Factory {
    public:
        virtual std::unique_ptr<RedButtonAction> create(const RedButtonActionsConfig& config) = 0;

    protected:
        ~Factory() = default;
    };

    virtual ~RedButtonAction() = default;

    // Nothing is reported: the next action follows whatever became of this one. Files are destroyed with the
    // rights of `client`; null stands for the service itself.
    virtual void execute(const UserToken* client) = 0;
};
