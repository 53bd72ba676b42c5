// ContainerRelocation.h
// Asks the user where the file of a container is now, and tells the service.
#pragma once

#include "common/results/ErrorCode.h"

#include <QCoreApplication>

class ObjectTiles;

class ContainerRelocation {
    Q_DECLARE_TR_FUNCTIONS(ContainerRelocation)

public:
    explicit ContainerRelocation(ObjectTiles& tiles) : m_tiles(tiles) {}

    // Asks again until the file is found. Cancelled when the user gives up; NotFound when the container has gone,
    // which the user knows then.
    ErrorCode relocateContainer(uint32_t id);

private:
    static ErrorCode tellService(uint32_t id, const QString& path, QString& error);

    ObjectTiles& m_tiles;
};
