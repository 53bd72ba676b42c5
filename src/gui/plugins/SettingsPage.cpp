#include "gui/plugins/SettingsPage.h"

#include "gui/messages/MessageBox.h"
#include "gui/windows/SharpScreens.h"

#include <QLabel>
#include <QListWidgetItem>
#include <QVBoxLayout>

QVBoxLayout* SettingsPage::makeWidget(QWidget* dialog)
{
    m_item = new QListWidgetItem;
    m_item->setTextAlignment(Qt::AlignHCenter);
    m_item->setFlags(Qt::ItemIsSelectable | Qt::ItemIsEnabled);
    setIcon();

    m_widget = new QWidget(dialog);
    m_widget->hide();
    m_widget->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    m_title = new QLabel;
    auto* layout = new QVBoxLayout(m_widget);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setAlignment(Qt::AlignTop);
    layout->addWidget(m_title);
    layout->addSpacing(14);
    return layout;
}

void SettingsPage::setTexts(const QString& name, const QString& tip, const QString& title)
{
    m_item->setText(name);
    m_item->setToolTip(tip);
    m_title->setText(title);
}

int SettingsPage::fail(const QString& text) const
{
    showCriticalBox(m_widget, messageBoxTitle(QObject::tr("Error")), text, QMessageBox::Ok);
    return -1;
}

int SettingsPage::failToSave() const
{
    return fail(QObject::tr("The settings could not be saved."));
}

int SettingsPage::failAsOutdated() const
{
    return fail(QObject::tr("Somebody else has changed these settings meanwhile.\n"
                            "They are shown now. What you have changed is not saved."));
}

void SettingsPage::showPicture(const char* state)
{
    m_item->setIcon(sharpPicture(QStringLiteral(":/images/%1%2.png").arg(QLatin1String(m_picture), QLatin1String(state))));
}
