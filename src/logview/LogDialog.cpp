#include "logview/LogDialog.h"

#include "common/settings/ProductInfo.h"
#include "gui/text/Help.h"
#include "gui/text/Texts.h"
#include "gui/windows/SeparatorLine.h"
#include "logview/LogWidget.h"
#include "logview/paging/LogWalker.h"

#include <QKeyEvent>
#include <QPushButton>
#include <QVBoxLayout>

LogDialog::LogDialog(ConnectionInterface* connection, QSettings* settings, QWidget* parent)
    : QDialog(parent), m_walker(std::make_unique<LogWalker>(connection)), m_log(new LogWidget(m_walker.get(), this)),
      m_help_button(new QPushButton(QIcon(QStringLiteral(":/buttons/button_help.png")), {})),
      m_ok_button(new QPushButton(QIcon(QStringLiteral(":/buttons/button_ok.png")), {}))
{
    setWindowFlags(Qt::Dialog | Qt::WindowTitleHint | Qt::WindowMinMaxButtonsHint | Qt::WindowCloseButtonHint);
    setMinimumSize(800, 600);
    m_log->setSettings(settings);
    connect(m_log, &LogWidget::signalHelpRequested, this, &LogDialog::signalHelpRequested);
    connect(m_help_button, &QPushButton::clicked, this, &LogDialog::slotShowHelp);
    connect(m_ok_button, &QPushButton::clicked, this, &QDialog::close);

    auto* buttons = new QHBoxLayout;
    buttons->setContentsMargins(0, 5, 0, 5);
    buttons->addWidget(m_help_button);
    buttons->addStretch();
    buttons->addWidget(m_ok_button);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(4, 4, 4, 4);
    layout->addWidget(m_log);
    layout->addWidget(separatorLine());
    layout->addLayout(buttons);
    resize(minimumSize());
    retranslateUi(int(get_product_info().language));
}

LogDialog::~LogDialog() = default;

void LogDialog::retranslateUi(int language)
{
    get_product_info().set_language(uint32_t(language));
    setWindowTitle(withProductName(tr("%1 %2 - Logs viewer")));
    m_ok_button->setText(tr("&Ok"));
    m_help_button->setText(tr("&Help"));
    setHelp(*m_help_button, tr("Show dialog help"));
    m_log->retranslateUi();
}

void LogDialog::startView()
{
    m_log->startView();
}

void LogDialog::loadSettings()
{
    m_log->loadSettings();
}

void LogDialog::saveSettings()
{
    m_log->saveSettings();
}

void LogDialog::slotShowHelp()
{
    emit signalHelpRequested(QStringLiteral("log-dialog"));
}

void LogDialog::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp();
    else
        QDialog::keyPressEvent(event);
}
