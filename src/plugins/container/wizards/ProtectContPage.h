// ProtectContPage.h
// The protection page of new containers.
#pragma once

#include "objectwindows/wizards/ProtectionPage.h"

class ProtectContPage final : public ProtectionPage {
    Q_OBJECT

public:
    explicit ProtectContPage(QWidget* parent = nullptr);

    void retranslate();
};
