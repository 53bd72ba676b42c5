// ManagedParts.h
// What central management decides about, on a computer without removable devices and encrypted objects.
#pragma once

#include "service/devices/DriverEventsHandler.h"
#include "service/redbutton/RedButtonManager.h"
#include "service/users/ManagedServices.h"

class ManagedParts final : RedButtonAction::Factory {
public:
    operator ManagedServices() { return {devices, red_button}; }

    DriverEventsHandler devices;
    RedButtonManager red_button{*this, nullptr}; // it shuts nothing down

private:
    std::unique_ptr<RedButtonAction> create(const RedButtonActionsConfig&) override
    {
        struct Nothing final : RedButtonAction {
            void execute(const UserToken*) override {}
        };
        return std::make_unique<Nothing>();
    }
};
