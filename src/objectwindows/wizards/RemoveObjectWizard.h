// RemoveObjectWizard.h
// Removes an encrypted disk or container: the user chooses how, then watches the service do it.
// Each kind of object derives a wizard with its texts and its requests. One serves for one removal;
// after Accepted the object is gone.
#pragma once

#include "client/objects/ObjectManager.h"
#include "objectwindows/wizards/RemoveObjectWizardPage.h"

#include <QTimer>
#include <QWizard>

class ProgressPage;

class RemoveObjectWizard : public QWizard {
    Q_OBJECT

public:
    // `state` is an ObjectFullInfo::State, `name` the object's name or location in the list. False after a
    // message: the wizard is not to be shown then.
    bool setObject(uint32_t id, int state, const QString& name, int language);

    void reject() override; // cancels a running removal

signals:
    void signalHelpRequested(const QString& topic);

protected:
    struct Texts {
        QString title;
        QString method_page_title;
        QString progress_page_title;
        QString caption; // stands before the object's name
        QString remove_from_list;
        QString remove;
        QString destroy;
        QString removing; // the only step
        QString success;
    };

    RemoveObjectWizard(ObjectManager& manager, const QString& help_topic, QWidget* parent);

    void setTexts(const Texts& texts);

    RemoveObjectWizardPage::Method getRemoveMethod() const { return m_method_page->method(); }
    uint16_t getDestroyAlgorithm() const { return m_method_page->algorithm(); }

    // Sends the request of the chosen method: for all but RemoveFromList it starts a task. After a failure
    // `error` is for the user. NotFound means that the object is gone already, which is as good.
    virtual ErrorCode removeObject(uint32_t id, QString& error) = 0;

    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotShowHelp();
    void slotRemoveObject();
    void slotUpdateProgress();
    void slotPageChanged(int id);

private:
    enum Page { MethodPage = 0, RemovingPage = 1 };

    bool fillDestroyAlgorithms(int language);
    void startRemoval();
    void finish();
    void showError(const QString& text);

    ObjectManager& m_manager;
    const QString m_help_topic;
    QTimer m_poll;
    int m_status = 0; // a TaskProgressInfo::State; 0 until the first news of the removal
    RemoveObjectWizardPage* m_method_page;
    ProgressPage* m_progress_page;
    QString m_success_text;
    QString m_step;
    QString m_name;
    uint32_t m_id = 0;
};
