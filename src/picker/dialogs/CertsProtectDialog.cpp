#include "picker/dialogs/CertsProtectDialog.h"

#include "client/objects/ObjectFullInfo.h"
#include "gui/text/Help.h"
#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"

#include <QHeaderView>
#include <QLabel>
#include <QPushButton>
#include <QResizeEvent>
#include <QSortFilterProxyModel>
#include <QStandardItemModel>
#include <QTableView>
#include <QVBoxLayout>

namespace {

enum Column { IssuedTo, IssuedBy, DateFrom, ValidTo, Access, Actions, ColumnCount };

constexpr int date_width = 120;
constexpr int last_width = 75;
constexpr int remove_button_position = 28;
constexpr int row_height = 22; // room for the button

constexpr struct {
    const char* text;
    const char* tool_tip;
} headers[ColumnCount] = {
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Issued To"),
     QT_TRANSLATE_NOOP("CertsProtectDialog", "Certificate owner name")},
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Issued By"),
     QT_TRANSLATE_NOOP("CertsProtectDialog", "Certification center name, which has produced this certificate")},
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Date from"),
     QT_TRANSLATE_NOOP("CertsProtectDialog", "Date when certificate was issued")},
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Valid to"),
     QT_TRANSLATE_NOOP("CertsProtectDialog", "Certificate validation period")},
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Access"), QT_TRANSLATE_NOOP("CertsProtectDialog", "Certificate access")},
    {QT_TRANSLATE_NOOP("CertsProtectDialog", "Actions"), QT_TRANSLATE_NOOP("CertsProtectDialog", "Item actions")},
};

QStandardItem* text_item(const QString& text, const QString& tool_tip = {})
{
    auto* item = new StandardItem(StandardItem::Text, text);
    item->setToolTip(nameToolTip(tool_tip));
    return item;
}

}

CertsProtectDialog::CertsProtectDialog(QWidget* parent)
    : QDialog(parent), m_table(new QTableView), m_model(new QStandardItemModel(0, ColumnCount, this)),
      m_proxy(new QSortFilterProxyModel(this)),
      m_ok_button(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), {}))
{
    setModal(true);
    setWindowFlag(Qt::WindowContextHelpButtonHint);
    setMinimumSize(700, 400);
    m_proxy->setSourceModel(m_model);
    m_proxy->setDynamicSortFilter(true);
    m_table->setModel(m_proxy);
    m_table->setSortingEnabled(true);
    m_table->sortByColumn(IssuedBy, Qt::AscendingOrder);
    m_table->setWordWrap(false);
    m_table->setEditTriggers(QAbstractItemView::NoEditTriggers);
    m_table->setSelectionMode(QAbstractItemView::NoSelection);
    m_table->setFocusPolicy(Qt::NoFocus);
    m_table->verticalHeader()->hide();
    m_table->verticalHeader()->setDefaultSectionSize(row_height);
    m_table->horizontalHeader()->setCascadingSectionResizes(true);
    for (const int column : {DateFrom, ValidTo, Access, Actions}) {
        m_table->setColumnWidth(column, column < Access ? date_width : last_width);
        m_table->horizontalHeader()->setSectionResizeMode(column, QHeaderView::Fixed);
    }
    connect(m_ok_button, &QPushButton::clicked, this, &QDialog::accept);

    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(m_ok_button);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(m_table);
    layout->addLayout(buttons);
    setEditable(false);
    retranslateUi();
}

void CertsProtectDialog::retranslateUi()
{
    setWindowTitle(tr("Certificates list"));
    m_table->setWhatsThis(tr("Certificates list"));
    for (int column = 0; column < ColumnCount; ++column) {
        m_model->setHeaderData(column, Qt::Horizontal, tr(headers[column].text));
        m_model->setHeaderData(column, Qt::Horizontal, tr(headers[column].tool_tip), Qt::ToolTipRole);
    }
    m_ok_button->setText(tr("Ok"));
    setHelp(*m_ok_button, tr("Close dialog"));

    const QString remove = tr("Remove item from list");
    m_actions = {{remove_button_position, QIcon(QStringLiteral(":/images/item_remove.png")), remove, remove, 0}};
    for (int row = 0; row < m_model->rowCount(); ++row)
        static_cast<CellButtons*>(m_table->indexWidget(shown_index(row, Actions)))->setButtonTips(m_actions);
}

void CertsProtectDialog::setEditable(bool editable)
{
    m_table->setColumnHidden(Actions, !editable);
    m_table->setColumnHidden(Access, editable);
}

void CertsProtectDialog::addCert(const ObjectCertInfo& info)
{
    QStandardItem* owner = text_item(info.issuedTo, info.issuedTo);
    owner->setIcon(QIcon(QStringLiteral(":/images/cert.png")));
    owner->setData(QVariant::fromValue(info));
    auto* actions = new StandardItem(StandardItem::Text, {});
    m_model->insertRow(0, {owner, text_item(info.issuedBy, info.issuerName), text_item(info.validFrom),
                           text_item(info.validTo), text_item({}), actions});

    auto* access = new QLabel;
    access->setAlignment(Qt::AlignCenter);
    access->setPixmap(sharpPicture(info.access ? QStringLiteral(":/images/cert_access.png")
                                               : QStringLiteral(":/images/cert_no_access.png")));
    m_table->setIndexWidget(shown_index(0, Access), access);
    auto* buttons = new CellButtons(actions, m_actions);
    connect(buttons, &CellButtons::SignalActionButton, this,
            [this](const QStandardItem* item) { m_model->removeRow(item->row()); }, Qt::QueuedConnection); // it goes too
    m_table->setIndexWidget(shown_index(0, Actions), buttons);
}

void CertsProtectDialog::setCertList(const QList<ObjectCertInfo>& list)
{
    for (const ObjectCertInfo& info : list)
        addCert(info);
}

QList<ObjectCertInfo> CertsProtectDialog::certList() const
{
    QList<ObjectCertInfo> list;
    for (int row = 0; row < m_model->rowCount(); ++row)
        list.append(m_model->item(row, IssuedTo)->data().value<ObjectCertInfo>());
    return list;
}

void CertsProtectDialog::clear()
{
    m_model->removeRows(0, m_model->rowCount());
}

QModelIndex CertsProtectDialog::shown_index(int row, int column) const
{
    return m_proxy->mapFromSource(m_model->index(row, column));
}

void CertsProtectDialog::showEvent(QShowEvent* event)
{
    QDialog::showEvent(event);
    const int names_width = m_table->horizontalHeader()->width() - 2 * date_width - last_width - 1;
    m_table->setColumnWidth(IssuedTo, names_width / 2);
    m_table->setColumnWidth(IssuedBy, names_width / 2);
    centreOverActiveWindow(*this);
}

void CertsProtectDialog::resizeEvent(QResizeEvent* event)
{
    if (event->oldSize().isValid())
        m_table->setColumnWidth(IssuedTo, m_table->columnWidth(IssuedTo) + event->size().width() - event->oldSize().width());
    QDialog::resizeEvent(event);
}
