// WarningPage.h
// The first page of the wizards for the system partition: what they do, and that "Next" does it. Return does nothing.
#pragma once

#include "gui/windows/StepPage.h"

class QLabel;

class WarningPage final : public StepPage {
    Q_OBJECT

public:
    explicit WarningPage(QWidget* parent = nullptr);

    void setTexts(const QString& sub_title, const QString& warning, const QString& way_on);

private:
    QLabel* m_warning;
    QLabel* m_way_on;
};
