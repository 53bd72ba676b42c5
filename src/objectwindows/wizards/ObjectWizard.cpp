#include "objectwindows/wizards/ObjectWizard.h"

#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"

#include <QAbstractButton>
#include <QKeyEvent>

namespace {

const struct {
    QWizard::WizardButton button;
    const char* text;
    const char* picture;
} buttons[] = {
    {QWizard::HelpButton, QT_TRANSLATE_NOOP("ObjectWizard", "Help"), ":/buttons/button_help.png"},
    {QWizard::BackButton, QT_TRANSLATE_NOOP("ObjectWizard", "Back"), ":/buttons/button_back.png"},
    {QWizard::NextButton, QT_TRANSLATE_NOOP("ObjectWizard", "Next"), ":/buttons/button_next.png"},
    {QWizard::CommitButton, QT_TRANSLATE_NOOP("ObjectWizard", "Create"), ":/buttons/button_ok.png"},
    {QWizard::FinishButton, QT_TRANSLATE_NOOP("ObjectWizard", "Done"), ":/buttons/button_ok.png"},
    {QWizard::CancelButton, QT_TRANSLATE_NOOP("ObjectWizard", "Cancel"), ":/buttons/button_cancel.png"},
};

}

ObjectWizard::ObjectWizard(const QString& help_topic, const QString& picture, QWidget* parent)
    : QWizard(parent), m_help_topic(help_topic)
{
    setModal(true);
    setMinimumWidth(590);
    setWizardStyle(ModernStyle);
    setOptions(HaveHelpButton | NoBackButtonOnLastPage);
    setButtonLayout({HelpButton, Stretch, BackButton, NextButton, CommitButton, FinishButton, CancelButton});
    setPixmap(LogoPixmap, sharpPicture(QStringLiteral(":/wizard_logo/logo.png")));
    setPixmap(WatermarkPixmap, sharpPicture(picture));
    for (const auto& [button, text, icon] : buttons)
        this->button(button)->setIcon(QIcon(QLatin1String(icon)));
    button(NextButton)->setLayoutDirection(Qt::RightToLeft); // the arrow stands behind the text
    connect(this, &QWizard::helpRequested, this, &ObjectWizard::showHelp);
}

void ObjectWizard::retranslateUi()
{
    for (const auto& [button, text, icon] : buttons)
        setButtonText(button, tr(text));
}

void ObjectWizard::showHelp()
{
    emit signalHelpRequested(m_help_topic);
}

void ObjectWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        showHelp();
    else
        QWizard::keyPressEvent(event);
}

void ObjectWizard::showEvent(QShowEvent* event)
{
    centreOverActiveWindow(*this);
    QWizard::showEvent(event);
}
