#include "logview/table/SettingsLogTableDialog.h"

#include "gui/text/Help.h"
#include "gui/text/Texts.h"
#include "gui/windows/SeparatorLine.h"
#include "loglabels/LogLabels.h"
#include "loglabels/LevelComboBox.h"

#include <QCheckBox>
#include <QColorDialog>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>
#include <QToolButton>
#include <algorithm>

SettingsLogTableDialog::SettingsLogTableDialog(const QList<LogColumnInfo>& default_columns, QWidget* parent)
    : QDialog(parent), m_default_columns(default_columns),
      m_reverse_box(new QCheckBox(tr("Reverse scroll direction\n(place last messages at top of display)"))),
      m_list(new QListWidget), m_levels(new LevelComboBox)
{
    setWindowFlags(Qt::Dialog | Qt::WindowTitleHint | Qt::WindowCloseButtonHint);
    setWindowTitle(withProductName(tr("%1 %2 - Log settings")));
    setModal(true);

    setHelp(*m_list, tr("List columns logs table"));
    m_list->setDragDropMode(QAbstractItemView::InternalMove);
    auto* moves = new QVBoxLayout;
    moves->addStretch();
    moves->addWidget(moveButton("top", tr("Move column top"), [](int, int) { return 0; }));
    moves->addWidget(moveButton("up", tr("Move column up"), [](int row, int) { return row - 1; }));
    moves->addWidget(moveButton("down", tr("Move column down"), [](int row, int) { return row + 1; }));
    moves->addWidget(moveButton("bottom", tr("Move column bottom"), [](int, int count) { return count - 1; }));
    moves->addStretch();

    auto* color_button = new QToolButton;
    color_button->setText(QStringLiteral("..."));
    setHelp(*color_button, tr("Choose log messages highlighting"));
    connect(color_button, &QToolButton::clicked, this, &SettingsLogTableDialog::slotChooseColor);

    auto* reset_button = new QPushButton(QIcon(QStringLiteral(":/buttons/button_to_default.png")), tr("Reset to defaults"));
    auto* apply_button = new QPushButton(QIcon(QStringLiteral(":/buttons/button_ok.png")), tr("Apply"));
    auto* cancel_button = new QPushButton(QIcon(QStringLiteral(":/buttons/button_cancel.png")), tr("Cancel"));
    apply_button->setDefault(true);
    connect(reset_button, &QPushButton::clicked, this, &SettingsLogTableDialog::slotResetToDefaults);
    connect(apply_button, &QPushButton::clicked, this, &SettingsLogTableDialog::slotApplyChanges);
    connect(cancel_button, &QPushButton::clicked, this, &QDialog::reject);
    auto* buttons = new QHBoxLayout;
    buttons->setSpacing(10);
    buttons->addWidget(reset_button);
    buttons->addStretch();
    buttons->addWidget(apply_button);
    buttons->addWidget(cancel_button);

    auto* list = new QVBoxLayout;
    list->addWidget(new QLabel(tr("Columns order:")));
    list->addWidget(m_list);
    auto* layout = new QGridLayout(this);
    layout->addWidget(m_reverse_box, 0, 0, 1, 2);
    layout->addLayout(list, 1, 0);
    layout->addLayout(moves, 1, 1);
    layout->addWidget(new QLabel(tr("Log messages highlighting:")), 2, 0, 1, 2);
    layout->addWidget(m_levels, 3, 0);
    layout->addWidget(color_button, 3, 1);
    layout->addWidget(separatorLine(), 4, 0, 1, 2);
    layout->addLayout(buttons, 5, 0, 1, 2);
    setFixedSize(sizeHint().expandedTo({350, 300}));
}

QToolButton* SettingsLogTableDialog::moveButton(const char* picture, const QString& help, int (*target)(int row, int count))
{
    auto* button = new QToolButton;
    button->setIcon(QIcon(QStringLiteral(":/buttons/button_log_%1.png").arg(QLatin1String(picture))));
    setHelp(*button, help);
    connect(button, &QToolButton::clicked, this, [=, this] { moveColumn(target(m_list->currentRow(), m_list->count())); });
    return button;
}

void SettingsLogTableDialog::moveColumn(int row)
{
    if (m_list->currentRow() < 0 || row < 0 || row >= m_list->count())
        return;
    m_list->insertItem(row, m_list->takeItem(m_list->currentRow()));
    m_list->setCurrentRow(row);
}

void SettingsLogTableDialog::setSettings(bool reverse_scroll, const QList<LogColumnInfo>& columns)
{
    m_reverse_box->setChecked(reverse_scroll);
    m_levels->fillLevels();
    m_list->clear();
    QList<LogColumnInfo> sorted = columns;
    std::stable_sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a.pos < b.pos; });
    for (const LogColumnInfo& column : sorted) {
        auto* item = new QListWidgetItem(column.title, m_list);
        item->setData(Qt::UserRole, column.id);
        item->setCheckState(column.show ? Qt::Checked : Qt::Unchecked);
        item->setFlags(item->flags() & ~Qt::ItemIsDropEnabled); // columns are dropped between others
    }
}

bool SettingsLogTableDialog::reverseScroll() const
{
    return m_reverse_box->isChecked();
}

QList<LogColumnInfo> SettingsLogTableDialog::columns() const
{
    QList<LogColumnInfo> columns;
    for (int row = 0; row < m_list->count(); ++row) {
        const QListWidgetItem* item = m_list->item(row);
        columns.append({item->text(), row, item->checkState() == Qt::Checked, item->data(Qt::UserRole).toUInt()});
    }
    return columns;
}

void SettingsLogTableDialog::slotResetToDefaults()
{
    LogLabels::instance().setDefaultColors();
    setSettings(false, m_default_columns);
}

void SettingsLogTableDialog::slotChooseColor()
{
    const QColor color = QColorDialog::getColor(m_levels->colorOf(m_levels->currentIndex()), this);
    if (color.isValid())
        m_levels->setCurrentColor(color);
}

void SettingsLogTableDialog::slotApplyChanges()
{
    for (int level = 0; level < m_levels->count(); ++level)
        LogLabels::instance().setLevelColor(uint32_t(level), m_levels->colorOf(level));
    accept();
}
