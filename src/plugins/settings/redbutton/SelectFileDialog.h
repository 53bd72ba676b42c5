// SelectFileDialog.h
// The files and folders that the red button destroys: typed, or chosen in a tree.
#pragma once

#include <QDialog>
#include <string>
#include <vector>

class QLineEdit;
class QListWidget;

class SelectFileDialog final : public QDialog {
    Q_OBJECT

public:
    explicit SelectFileDialog(QWidget* parent);

    void setPathList(const std::vector<std::wstring>& paths);
    void getPathList(std::vector<std::wstring>& paths) const;

    void accept() override; // with the path that is still in the field

protected:
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slotAddPath();
    void slotSelectPath();
    void slotRemoveItems();

private:
    QLineEdit* m_path;
    QListWidget* m_paths;
};
