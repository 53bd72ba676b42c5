#include "logview/table/LogEntryInfoDialog.h"

#include "gui/text/Help.h"
#include "logview/table/LogTable.h"

#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>

namespace {

struct Field {
    const char* label;
    LogColumn column;
};
constexpr Field fields[] = {
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "User name:"), UserColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Host name:"), HostColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Date/time:"), TimeColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Level:"), LevelColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Category:"), CategoryColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Module:"), ModuleColumn},
    {QT_TRANSLATE_NOOP("LogEntryInfoDialog", "Message ID:"), IdColumn},
};

}

LogEntryInfoDialog::LogEntryInfoDialog(QWidget* parent) : QDialog(parent), m_text(new QPlainTextEdit)
{
    setWindowFlags(Qt::Dialog | Qt::WindowTitleHint | Qt::WindowCloseButtonHint);
    setWindowTitle(tr("Log message information"));
    setMinimumSize(450, 350);
    setModal(true);

    auto* layout = new QGridLayout(this);
    for (const Field& field : fields) {
        auto* edit = new QLineEdit;
        edit->setReadOnly(true);
        layout->addWidget(new QLabel(tr(field.label)), m_fields.size(), 0);
        layout->addWidget(edit, m_fields.size(), 1);
        m_fields += edit;
    }
    m_text->setReadOnly(true);
    auto* ok_button = new QPushButton(QIcon(QStringLiteral(":/buttons/button_ok.png")), tr("Ok"));
    connect(ok_button, &QPushButton::clicked, this, &QDialog::close);
    layout->addWidget(new QLabel(tr("Text:")), layout->rowCount(), 0);
    layout->addWidget(m_text, layout->rowCount(), 0, 1, 2);
    layout->addWidget(ok_button, layout->rowCount(), 0, 1, 2, Qt::AlignHCenter);
}

void LogEntryInfoDialog::setEntry(const QStringList& texts)
{
    for (int i = 0; i < m_fields.size(); ++i) {
        const QString& text = texts[fields[i].column];
        m_fields[i]->setText(text);
        m_fields[i]->setCursorPosition(0);
        setNameToolTip(*m_fields[i], text);
    }
    m_text->setPlainText(texts[TextColumn]);
}
