// WarningPage.h
// The first page of the wizards for the system partition: what they do, and that "Next" does it. Return does nothing.
#pragma once

#include <QWizardPage>

class QLabel;

class WarningPage final : public QWizardPage {
    Q_OBJECT

public:
    explicit WarningPage(QWidget* parent = nullptr);

    void setTexts(const QString& sub_title, const QString& warning, const QString& way_on);

signals:
    void signalHelpRequested();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QLabel* m_warning;
    QLabel* m_way_on;
};
