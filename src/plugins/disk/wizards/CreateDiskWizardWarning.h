// CreateDiskWizardWarning.h
// The last page before a disk is encrypted: what becomes of the data on it, and how long it takes.
#pragma once

#include "gui/windows/StepPage.h"

class QCheckBox;
class QLabel;

class CreateDiskWizardWarning final : public StepPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardWarning(QWidget* parent = nullptr);

    void retranslate();
    void reset();

    void setRandomFillMode(bool possible); // otherwise the data stay, and are encrypted where they lie
    bool isRandomFill() const;

private:
    QCheckBox* m_random_fill;
    QLabel* m_notice;
    QLabel* m_deletion_warning;
};
