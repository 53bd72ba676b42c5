#include "gui/progress/AddComponentDialog.h"

#include "gui/progress/WaitWidget.h"
#include "gui/text/PathText.h"
#include "gui/windows/Placement.h"

#include <QApplication>
#include <QCloseEvent>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QScreen>

AddComponentDialog::AddComponentDialog(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::CustomizeWindowHint),
      m_animation(new WaitWidget),
      m_text(new QLabel),
      m_path(new QLabel),
      m_cancel(new QPushButton(tr("Cancel")))
{
    setModal(true);
    m_path->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    m_cancel->setMaximumWidth(70);
    auto* row = new QHBoxLayout(this);
    for (QWidget* widget : {static_cast<QWidget*>(m_animation), static_cast<QWidget*>(m_text),
                            static_cast<QWidget*>(m_path), static_cast<QWidget*>(m_cancel)})
        row->addWidget(widget);
    m_cancel->hide();
    connect(m_cancel, &QPushButton::pressed, this, &AddComponentDialog::signalCancelPressed);
}

void AddComponentDialog::setText(const QString& text)
{
    m_text->setText(text);
}

void AddComponentDialog::setElidedText(const QString& path)
{
    m_path->setText(elidePathForLabel(*m_path, path));
}

void AddComponentDialog::setCancelVisible(bool visible)
{
    m_cancel->setVisible(visible);
}

void AddComponentDialog::setCancelEnabled(bool enabled)
{
    m_cancel->setEnabled(enabled);
}

void AddComponentDialog::showEvent(QShowEvent* event)
{
    QDialog::showEvent(event);
    m_cancel->setText(tr("Cancel"));
    const QWidget* reference = QApplication::activeModalWidget();
    if (!reference || reference == this)
        reference = QApplication::activeWindow();
    centreOver(*this, reference && reference != this ? QRect(reference->mapToGlobal(QPoint()), reference->size())
                                                     : QApplication::primaryScreen()->geometry());
    m_animation->start();
}

void AddComponentDialog::closeEvent(QCloseEvent* event)
{
    event->setAccepted(!m_alt_pressed);
    m_alt_pressed = false;
}

void AddComponentDialog::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Alt && event->modifiers() == Qt::AltModifier)
        m_alt_pressed = true;
    event->ignore();
}
