// ServiceOfContainers.h
// The program's container requests, with a service that answers by a script.
#pragma once

#include "plugins/container/requests/ContainerPluginManager.h"
#include "protocol/messages/ContainerMessages.h"
#include "tests/objectwindows/wizards/AnyObjectManager.h"

class ServiceOfContainers : public AnyObjectManager {
public:
    ServiceOfContainers() { ContainerPluginManager::instance()->setConnection(&service); }
    ~ServiceOfContainers() { ContainerPluginManager::instance()->setConnection(nullptr); }

    // What the program has asked last.
    template <class Request> Request last() const { return service.last<Request>(); }
};
