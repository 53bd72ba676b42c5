// InputPathDialog.h
// Tells that a container's file is gone, and asks where it is now. The owner checks the path.
#pragma once

#include <QDialog>

class QLineEdit;

class InputPathDialog final : public QDialog {
    Q_OBJECT

public:
    InputPathDialog(const QString& path, QWidget* parent);

    QString path() const;

protected:
    void showEvent(QShowEvent* event) override;

private slots:
    void slotChoosePath();

private:
    QLineEdit* m_path;
};
