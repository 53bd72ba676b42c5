#include "objectwindows/tiles/InfoWidget.h"

#include "gui/text/Help.h"
#include "gui/text/PathText.h"
#include "gui/windows/GroundColour.h"
#include "gui/windows/SharpScreens.h"

#include <QApplication>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLabel>
#include <QTextEdit>
#include <QToolTip>
#include <QVBoxLayout>

namespace {

constexpr Qt::Alignment to_the_left = Qt::AlignLeft | Qt::AlignVCenter;

QString panel_style()
{
    const QPalette palette = QApplication::palette();
    return QStringLiteral("QTextEdit { border-radius: 6px; border: none; %1 }"
                          "QGroupBox { font-weight: bold; font-size: 12px; padding: 2px; margin-top: 8px; border-radius: 6px;"
                          " border: 1px solid %2; }"
                          "QGroupBox::title { margin: 2px; position: relative; top: -8px; right: -13px; }"
                          "QLabel { font-size: 12px; }")
        .arg(groundStyle(palette.color(QPalette::Active, QPalette::Window)), palette.color(QPalette::Active, QPalette::Dark).name());
}

QLabel* make_icon(int side)
{
    auto* icon = new QLabel;
    icon->setFixedSize(side, side);
    return icon;
}

}

InfoWidget::InfoWidget(QWidget* parent)
    : QWidget(parent),
      m_name_box(new QGroupBox),
      m_icon(make_icon(36)),
      m_name(new QLabel),
      m_information_box(new QGroupBox),
      m_description_box(new QGroupBox),
      m_description(new QTextEdit)
{
    setStyleSheet(panel_style());
    setFocusPolicy(Qt::ClickFocus);
    setMaximumHeight(222);

    m_name_box->setFlat(true);
    m_name->setObjectName(QStringLiteral("l_name"));
    m_name->setTextFormat(Qt::PlainText);
    m_name->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    m_name->setMinimumWidth(1); // a long path is shortened and does not widen the window
    auto* name_grid = new QGridLayout(m_name_box);
    name_grid->addWidget(m_icon, 0, 0);
    name_grid->addWidget(m_name, 0, 1);

    auto* information = new QGridLayout(m_information_box);
    information->setSizeConstraint(QLayout::SetMinimumSize);
    information->setColumnStretch(1, 1);
    const auto add_row = [&](const QString& picture) {
        const int row = information->rowCount() - (information->count() == 0);
        QLabel* icon = make_icon(24);
        icon->setPixmap(sharpPicture(picture));
        const Row made{new QLabel, new QLabel};
        made.caption->setMinimumWidth(134);
        information->addWidget(icon, row, 0, to_the_left);
        information->addWidget(made.caption, row, 1, to_the_left);
        information->addWidget(made.value, row, 2, to_the_left);
        return made;
    };
    m_creation_date = add_row(QStringLiteral(":/images/date.png"));
    m_creation_date.value->setMinimumWidth(150);
    m_version = add_row(QStringLiteral(":/images/version.png"));
    m_version.value->setMaximumHeight(24);
    m_algorithm = add_row(QStringLiteral(":/images/algorithm.png"));
    m_protection = add_row(QStringLiteral(":/images/protect_type.png"));
    m_protection.value->setMinimumWidth(145);
    m_protection.value->setContextMenuPolicy(Qt::NoContextMenu);
    connect(m_protection.value, &QLabel::linkActivated, this, &InfoWidget::SlotCertsList);
    connect(m_protection.value, &QLabel::linkHovered, this, &InfoWidget::slotShowToolTipLink);

    m_description->setObjectName(QStringLiteral("te_description"));
    m_description->setReadOnly(true);
    m_description->setFrameShape(QFrame::Box);
    m_description->setFrameShadow(QFrame::Sunken);
    m_description->setFont(QFont(QStringLiteral("Arial"), 10));
    (new QHBoxLayout(m_description_box))->addWidget(m_description);

    auto* lower = new QHBoxLayout;
    lower->addWidget(m_information_box);
    lower->addWidget(m_description_box);
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->addWidget(m_name_box);
    rows->addLayout(lower);
    retranslateUi();
}

void InfoWidget::setDeviceTitle(const QString& title)
{
    m_name_box->setTitle(title);
}

void InfoWidget::retranslateUi()
{
    m_creation_date.caption->setText(tr("<b>Creation date:</b>"));
    m_version.caption->setText(tr("<b>Version:</b>"));
    m_algorithm.caption->setText(tr("<b>Protection algorithm:</b>"));
    m_protection.caption->setText(tr("<b>Protection type:</b>"));
    m_description_box->setTitle(tr("Description"));
    m_information_box->setTitle(tr("Information"));
    setProtectionType(m_password, m_certificate);
}

void InfoWidget::setProtectionType(bool password, bool certificate)
{
    const QString link = QStringLiteral("<a href=\"certificates\"><img src=\":/images/certs_list.png\" style=\"vertical-align: middle\"></a>");
    if (password && certificate)
        m_protection.value->setText(tr("Password + Certificate ") + link);
    else if (certificate)
        m_protection.value->setText(tr("Certificate ") + link);
    else if (password)
        m_protection.value->setText(tr("Password"));
    else
        m_protection.value->clear();
}

void InfoWidget::clear()
{
    m_password = false;
    m_certificate = false;
    m_location.clear();
    for (QLabel* label : {m_icon, m_name, m_creation_date.value, m_version.value, m_algorithm.value, m_protection.value})
        label->clear();
    m_name->setToolTip(QString());
    showDescription({});
}

// One that stays keeps its selection, and the line that is being read.
void InfoWidget::showDescription(const QString& text)
{
    if (m_description->toPlainText() != text)
        m_description->setPlainText(text);
}

void InfoWidget::setObjectInfo(const InfoWidgetData& data)
{
    m_id = data.id;
    m_password = data.password;
    m_certificate = data.certificate;
    m_location = data.location;
    showLocation();
    setNameToolTip(*m_name, data.location);
    m_icon->setPixmap(data.icon);
    showDescription(data.description);
    m_version.value->setText(data.version);
    m_algorithm.value->setText(data.algorithm);
    m_creation_date.value->setText(data.creationDate);
    setProtectionType(data.password, data.certificate);
}

void InfoWidget::showLocation()
{
    m_name->setText(elidePathForLabel(*m_name, m_location));
}

void InfoWidget::SlotCertsList()
{
    emit signalProtectCertificates(m_id);
}

void InfoWidget::slotShowToolTipLink()
{
    QToolTip::showText(QCursor::pos(), tr("Show protection certificates list"), this);
}

void InfoWidget::showEvent(QShowEvent* event)
{
    QWidget::showEvent(event);
    showLocation();
}

void InfoWidget::resizeEvent(QResizeEvent* event)
{
    showLocation();
    QWidget::resizeEvent(event);
}

void InfoWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(QStringLiteral("cont_plugin")); // disks have the same topic
}
