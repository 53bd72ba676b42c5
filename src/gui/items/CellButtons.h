// CellButtons.h
// The small buttons in a cell of a table. Their owner learns which row and which action was clicked.
#pragma once

#include "common/system/SharedClass.h"
#include "gui/items/StandardItem.h"

#include <QIcon>
#include <QWidget>
#include <vector>

class QToolButton;

class SHARED_CLASS CellButtons final : public QWidget {
    Q_OBJECT

public:
    struct Description {
        int position; // pixels from the left
        QIcon icon;
        QString tool_tip;
        QString whats_this;
        int action;
    };

    explicit CellButtons(QWidget* parent = nullptr) : QWidget(parent) {} // without buttons
    CellButtons(StandardItem* item, const std::vector<Description>& descriptions, QWidget* parent = nullptr);

    void setButtonsEnabled(bool enabled);
    void setButtonEnabled(bool enabled, int action);
    bool buttonsEnabled() const; // the first one; false without any
    void setButtonTips(const std::vector<Description>& descriptions); // after a change of language

signals:
    void SignalActionButton(QStandardItem* item, int action);

public slots:
    void SlotButtonClick(int action);

private:
    struct Button {
        QToolButton* widget;
        int action;
    };

    QToolButton* find(int action) const;

    StandardItem* m_item = nullptr; // belongs to its table
    std::vector<Button> m_buttons;
};
