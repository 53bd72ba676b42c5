// CreateDiskWizardInfo.h
// Sums up what the user has decided about a new encrypted disk.
#pragma once

#include "gui/windows/StepPage.h"

#include <array>

class QLabel;
class QLineEdit;
class QTextEdit;
struct DiskCreateInfo;

class CreateDiskWizardInfo final : public StepPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardInfo(QWidget* parent = nullptr);

    void retranslate();
    void showInfo(const DiskCreateInfo& info);

    static QString protectionText(bool password, bool certificate);

private:
    enum Field { Device, Size, Letter, Protection, Algorithm, Label, FieldCount };

    QLabel* m_heading;
    std::array<QLabel*, FieldCount> m_captions;
    std::array<QLineEdit*, FieldCount> m_fields;
    QLabel* m_description_caption;
    QTextEdit* m_description;
};
