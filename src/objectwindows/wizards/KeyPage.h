// KeyPage.h
// The page of a wizard on which users say how the key of a new object is protected.
#pragma once

#include "common/system/SharedClass.h"
#include "gui/windows/StepPage.h"

struct NewObjectInfo;

class SHARED_CLASS KeyPage : public StepPage {
    Q_OBJECT

public:
    explicit KeyPage(QWidget* parent = nullptr) : StepPage(ReturnGoesOn, parent) {}

    virtual void reset() = 0; // of secrets too

    // Answers what is wrong with the user's choice, for the user; empty when it is right.
    virtual QString collect(NewObjectInfo& info) const = 0;
};
