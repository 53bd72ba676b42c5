// ManagedParts.h
// What central management decides about, on a computer without removable devices and encrypted objects.
#pragma once

#include "service/devices/DriverEventsHandler.h"
#include "service/redbutton/RedButtonManager.h"
#include "service/users/ManagedServices.h"

struct ManagedParts {
    operator ManagedServices() { return {devices, red_button}; }

    DriverEventsHandler devices;
    RedButtonManager red_button{[](uint8_t, const RedButtonPress&) { return std::vector<WipeTarget>(); }, nullptr}; // it shuts nothing down
};
