#include "gui/items/CellButtons.h"

#include <QToolButton>
#include <algorithm>

CellButtons::CellButtons(StandardItem* item, const std::vector<Description>& descriptions, QWidget* parent)
    : QWidget(parent), m_item(item)
{
    setFocusPolicy(Qt::ClickFocus);
    setAutoFillBackground(true);
    for (const Description& description : descriptions) {
        auto* button = new QToolButton(this);
        button->setGeometry(description.position, 0, 20, 20);
        button->setIcon(description.icon);
        button->setStyleSheet(QStringLiteral("QToolButton { border-style: groove;}\n"));
        button->setFocusPolicy(Qt::ClickFocus);
        connect(button, &QToolButton::clicked, this, [this, action = description.action] { SlotButtonClick(action); });
        m_buttons.push_back({button, description.action});
    }
    setButtonTips(descriptions);
}

void CellButtons::setButtonsEnabled(bool enabled)
{
    for (const Button& button : m_buttons)
        button.widget->setEnabled(enabled);
}

void CellButtons::setButtonEnabled(bool enabled, int action)
{
    if (QToolButton* button = find(action))
        button->setEnabled(enabled);
}

bool CellButtons::buttonsEnabled() const
{
    return !m_buttons.empty() && m_buttons.front().widget->isEnabled();
}

void CellButtons::setButtonTips(const std::vector<Description>& descriptions)
{
    for (const Description& description : descriptions)
        if (QToolButton* button = find(description.action)) {
            button->setToolTip(description.tool_tip);
            button->setWhatsThis(description.whats_this);
        }
}

void CellButtons::SlotButtonClick(int action)
{
    emit SignalActionButton(m_item, action);
}

QToolButton* CellButtons::find(int action) const
{
    const auto found = std::find_if(m_buttons.begin(), m_buttons.end(),
                                    [action](const Button& button) { return button.action == action; });
    return found != m_buttons.end() ? found->widget : nullptr;
}
