// ObjectWizard.h
// What all wizards about encrypted objects have alike: their look, their buttons, and F1 for help.
#pragma once

#include "common/system/SharedClass.h"

#include <QWizard>

class SHARED_CLASS ObjectWizard : public QWizard {
    Q_OBJECT

public:
    virtual void retranslateUi(); // here the buttons only

signals:
    void signalHelpRequested(const QString& topic);

protected:
    ObjectWizard(const QString& help_topic, const QString& picture, QWidget* parent); // the picture stands beside the pages

    void showHelp();

    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    const QString m_help_topic;
};
