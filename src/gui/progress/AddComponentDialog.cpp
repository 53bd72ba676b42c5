#include "gui/progress/AddComponentDialog.h"

#include "gui/progress/WaitWidget.h"
#include "gui/text/PathText.h"
#include "gui/windows/Placement.h"

#include <QApplication>
#include <QCloseEvent>
#include <QDeadlineTimer>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QScreen>
#include <QWindow>

AddComponentDialog::AddComponentDialog(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::CustomizeWindowHint),
      m_animation(new WaitWidget),
      m_text(new QLabel),
      m_path(new QLabel),
      m_cancel(new QPushButton(tr("Cancel")))
{
    setModal(true);
    m_cancel->setMaximumWidth(70);
    auto* row = new QHBoxLayout(this);
    row->setSizeConstraint(QLayout::SetFixedSize); // as large as its texts, which change while it is shown
    for (QWidget* widget : {static_cast<QWidget*>(m_animation), static_cast<QWidget*>(m_text),
                            static_cast<QWidget*>(m_path), static_cast<QWidget*>(m_cancel)})
        row->addWidget(widget);
    m_cancel->hide();
    connect(m_cancel, &QPushButton::pressed, this, &AddComponentDialog::signalCancelPressed);
}

void AddComponentDialog::showAtOnce()
{
    show();
    const QDeadlineTimer patience(1000); // a locked screen shows nothing
    while (!windowHandle()->isExposed() && !patience.hasExpired()) // the animation wakes this up
        QApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
    repaint();
}

void AddComponentDialog::setText(const QString& text)
{
    m_text->setText(text);
}

void AddComponentDialog::setElidedText(const QString& path)
{
    constexpr int room = 400;
    m_path->resize(room, m_path->height());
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

void AddComponentDialog::hideEvent(QHideEvent* event)
{
    m_animation->stop();
    QDialog::hideEvent(event);
}

void AddComponentDialog::resizeEvent(QResizeEvent* event)
{
    QDialog::resizeEvent(event);
    if (isVisible())
        centreOver(*this, QRect(pos(), event->oldSize()));
}

void AddComponentDialog::closeEvent(QCloseEvent* event)
{
    event->setAccepted(!event->spontaneous()); // Alt+F4
}

void AddComponentDialog::keyPressEvent(QKeyEvent* event)
{
    event->ignore();
}
