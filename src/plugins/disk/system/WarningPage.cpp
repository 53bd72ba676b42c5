#include "plugins/disk/system/WarningPage.h"

#include <QLabel>
#include <QVBoxLayout>

WarningPage::WarningPage(QWidget* parent) : StepPage(ReturnDoesNothing, parent), m_warning(new QLabel), m_way_on(new QLabel)
{
    setMinimumWidth(490);
    setFocusPolicy(Qt::StrongFocus);
    m_warning->setWordWrap(true);
    m_way_on->setWordWrap(true);
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins(4, 15, 4, 2);
    rows->setSpacing(2);
    rows->addWidget(m_warning);
    rows->addWidget(m_way_on);
    rows->addStretch();
}

void WarningPage::setTexts(const QString& sub_title, const QString& warning, const QString& way_on)
{
    setSubTitle(sub_title);
    m_warning->setText(warning);
    m_way_on->setText(way_on);
}
