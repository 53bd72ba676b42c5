// SettingsPage.h
// One page of the settings. Its widget and its entry in the list of pages go to the dialog that shows them.
#pragma once

#include <QObject>
#include <QPointer>
#include <QWidget>

class QLabel;
class QListWidgetItem;
class QVBoxLayout;

class SettingsPage : public QObject {
public:
    // Pages are listed by their order, the lowest first. The entry has the picture ":/images/PICTURE.png", with "_hovered"
    // while the mouse is on it and "_selected" while the page is shown.
    SettingsPage(unsigned order, const char* picture) : order(order), m_picture(picture) {}

    QWidget* widget() const { return m_widget; }          // null until it is made
    QListWidgetItem* listItem() const { return m_item; }  // the same

    virtual void retranslate() = 0;
    void setIcon() { showPicture(""); }
    void setHoveredIcon() { showPicture("_hovered"); }
    void setSelectedIcon() { showPicture("_selected"); }

    // Both answer 0 for success and tell the user why they failed. What could not be loaded cannot be changed, and
    // the dialog stays open with what could not be stored.
    virtual int loadSettings() = 0; // each time the page is shown
    virtual int applySettings() = 0;

    const unsigned order;
    bool loaded = false; // since the dialog was opened; other pages are not applied

protected:
    // The entry and the hidden widget, with its title at the top. The page puts the rest below.
    QVBoxLayout* makeWidget(QWidget* dialog);
    void setTexts(const QString& name, const QString& tip, const QString& title);

    // All tell the user that the page has not done its work, and answer -1.
    int fail(const QString& text) const;
    int failToSave() const;
    int failAsOutdated() const; // once the page shows what is set now

private:
    void showPicture(const char* state);

    const char* const m_picture;
    QPointer<QWidget> m_widget; // deleted with the dialog, which a plug-in outlives
    QListWidgetItem* m_item = nullptr;
    QLabel* m_title = nullptr;
};
