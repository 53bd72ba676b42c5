// ContClosingObjectsThread.h
// Closes containers one after the other. None is forced: one that is in use stays open and is reported.
#pragma once

#include "objectwindows/tiles/ClosingObjectsThread.h"

class ContClosingObjectsThread final : public ClosingObjectsThread {
    ErrorCode closeObject(uint32_t id, QString& error_text) override;
    ErrorCode getCloseState(int& state, QString& error_text) override;
};
