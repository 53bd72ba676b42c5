// SettingsPage.h
// One page of the settings. Its widget and its entry in the list of pages go to the dialog that shows them.
#pragma once

#include <QObject>

class QListWidgetItem;
class QWidget;

class SettingsPage : public QObject {
public:
    explicit SettingsPage(unsigned order) : order(order) {}

    virtual QWidget* widget() = 0;           // may be null
    virtual QListWidgetItem* listItem() = 0; // null for a page that nobody is to see

    virtual void retranslate() = 0;
    virtual void setIcon() = 0;         // the three looks of the entry
    virtual void setHoveredIcon() = 0;  // under the mouse
    virtual void setSelectedIcon() = 0; // while the page is shown

    // Both answer 0 for success. A page that cannot store its settings tells the user why: the dialog only stays open.
    virtual int loadSettings() = 0; // each time the page is shown
    virtual int applySettings() = 0;

    const unsigned order;  // pages are listed by it, the lowest first
    bool visited = false;  // has been shown; others are not applied

protected:
    static QListWidgetItem* makeListItem(); // without text and picture
    static void setItemPicture(QListWidgetItem& item, const char* name); // ":/images/NAME.png"
};
