#include "plugins/container/requests/ContClosingObjectsThread.h"

#include "plugins/container/requests/ContainerPluginManager.h"

ErrorCode ContClosingObjectsThread::closeObject(uint32_t id, QString& error_text)
{
    return ContainerPluginManager::instance()->unmountObject(id, false, error_text);
}

ErrorCode ContClosingObjectsThread::getCloseState(int& state, QString& error_text)
{
    return ContainerPluginManager::instance()->getTaskState(state, error_text);
}
