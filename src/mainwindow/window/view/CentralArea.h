// CentralArea.h
// The middle of the main window: the start page, or the tiles of all encrypted objects with what the plug-in
// of the selected one shows about it.
#pragma once

#include <QPointer>
#include <QToolBar>

#include <functional>

class ObjectMenus;
class ObjectView;
class QListWidgetItem;
class QMainWindow;
class QVBoxLayout;
class SkiffLauncher;
class StartPageNav;
class VSKPluginInterface;
class WindowCommands;

class CentralArea final : public QWidget {
    Q_OBJECT

public:
    CentralArea(QMainWindow& window, WindowCommands& commands, ObjectMenus& object_menus);

    // The functions are those of the archives, if there are any, and one of each plug-in.
    void showStartPage(const QList<VSKPluginInterface*>& plugins, const SkiffLauncher& archives);
    void showObjectList();
    bool isStartPageShown() const;
    void retranslateUi(int language);

    void addItem(QListWidgetItem* item, QWidget* tile);
    void addTogether(const std::function<void()>& add); // of what is added meanwhile only the last is selected
    void deleteItem(QListWidgetItem* item);
    void selectObject(QWidget* panel, QToolBar* tool_bar); // both stay the plug-in's
    void selectFirstItem();

    QSize minimumSizeHint() const override; // the main window is never smaller

signals:
    void signalHelpRequested(QString topic);
    void signalAddCryptoObjects(QStringList paths);

private:
    void takeActionsOfSelectedObject();
    void setPanel(QWidget* panel);
    void setToolBar(QToolBar* tool_bar);

    QMainWindow& m_window;
    WindowCommands& m_commands;
    ObjectMenus& m_object_menus;
    QVBoxLayout* m_layout;
    StartPageNav* m_start_page;
    QWidget* m_object_area;
    ObjectView* m_objects;
    QPointer<QWidget> m_panel; // of the selected object's plug-in, as the next
    QPointer<QToolBar> m_tool_bar;
};
