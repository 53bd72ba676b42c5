// AddContainerWizard.h
// Puts an existing container file into the user's list. One wizard serves again and again.
#pragma once

#include <QWizard>

class AddContainerPage;
struct ObjectFullInfo;

class AddContainerWizard final : public QWizard {
    Q_OBJECT

public:
    AddContainerWizard(const QString& extension, QWidget* parent);

    // Before every showing. False after a message that there are no drive letters; it can be shown all the same.
    bool prepare();
    void retranslateUi();

    void getContainerInfo(ObjectFullInfo& info) const; // of the container that was added last

signals:
    void signalHelpRequested(const QString& topic);
    void signalContainerAdded(); // the wizard has closed

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotShowHelp();

private:
    AddContainerPage* m_page;
};
