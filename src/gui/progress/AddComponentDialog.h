// AddComponentDialog.h
// Asks for patience during short work. Users cannot close it: its owner does when the work ends.
#pragma once

#include "common/system/SharedClass.h"

#include <QDialog>

class QLabel;
class QPushButton;
class WaitWidget;

class SHARED_CLASS AddComponentDialog final : public QDialog {
    Q_OBJECT

public:
    explicit AddComponentDialog(QWidget* parent = nullptr);

    // For work that holds up the event loop, without which `show` alone leaves the window black.
    void showAtOnce();

    void setText(const QString& text);
    void setElidedText(const QString& path);
    void setCancelVisible(bool visible); // hidden at first
    void setCancelEnabled(bool enabled);

signals:
    void signalCancelPressed();

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    WaitWidget* m_animation;
    QLabel* m_text;
    QLabel* m_path;
    QPushButton* m_cancel;
};
