// ManagedServices.h
// The parts of the service that a user's central management decides about.
#pragma once

class DriverEventsHandler;
class RedButtonManager;

struct ManagedServices {
    DriverEventsHandler& devices;
    RedButtonManager& red_button;
};
