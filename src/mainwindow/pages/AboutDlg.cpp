#include "mainwindow/pages/AboutDlg.h"

#include "common/settings/ProductInfo.h"
#include "gui/windows/SharpScreens.h"
#include "mainwindow/pages/LicDlg.h"
#include "mainwindow/pages/ProductLinks.h"

#include <QDate>
#include <QGroupBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

AboutDlg::AboutDlg(int language, QWidget* parent)
    : QDialog(parent),
      m_notice(new QLabel),
      m_vendor(new QGroupBox),
      m_warning(new QLabel),
      m_credits(new QPushButton),
      m_ok(new QPushButton(sharpPicture(QStringLiteral(":/images/ok.png")), QString()))
{
    setModal(true);
    setFixedSize(460, 530);
    auto* logo = new QLabel;
    logo->setPixmap(sharpPicture(QStringLiteral(":/images/about_logo.png")));
    logo->setAlignment(Qt::AlignTop); // it is taller than any language leaves room for
    logo->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Ignored);
    const ProductInfo& product = get_product_info();
    auto* heading = new QLabel(QStringLiteral("<h2>%1 %2 %3</h2>")
                                   .arg(inHtml(product.maker_name), inHtml(product.product_name), inHtml(product.version)));
    heading->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    m_notice->setMaximumHeight(30);
    m_notice->setTextFormat(Qt::RichText);

    auto* grid = new QGridLayout(m_vendor);
    grid->setColumnStretch(0, 1);
    for (Row* row : {&m_maker_site, &m_product_page, &m_support}) {
        *row = {new QLabel, new QLabel};
        row->value->setOpenExternalLinks(true);
        const int line = grid->count() / 2;
        grid->addWidget(row->label, line, 0);
        grid->addWidget(row->value, line, 1);
    }
    auto* product_column = new QVBoxLayout;
    for (QWidget* widget : {static_cast<QWidget*>(heading), static_cast<QWidget*>(m_notice), static_cast<QWidget*>(m_vendor)})
        product_column->addWidget(widget);
    product_column->addStretch();
    auto* upper = new QHBoxLayout;
    upper->setSpacing(12);
    upper->addWidget(logo);
    upper->addLayout(product_column, 1);

    m_warning->setWordWrap(true);
    m_ok->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_ok->setDefault(true);
    auto* buttons = new QVBoxLayout;
    buttons->addWidget(m_credits);
    buttons->addWidget(m_ok);
    auto* lower = new QHBoxLayout;
    lower->addWidget(m_warning, 1);
    lower->addLayout(buttons);

    auto* rows = new QVBoxLayout(this);
    rows->addLayout(upper, 1);
    rows->addWidget(new QLabel(QStringLiteral("<hr>")));
    rows->addLayout(lower);
    connect(m_credits, &QPushButton::clicked, this, &AboutDlg::show_lic);
    connect(m_ok, &QPushButton::clicked, this, &QDialog::accept);
    retranslateUi(language);
}

void AboutDlg::retranslateUi(int language)
{
    ProductInfo& product = get_product_info();
    product.set_language(uint32_t(language));
    setWindowTitle(QString::fromStdWString(product.maker_name + L' ' + product.display_name));
    m_notice->setText(tr("&copy; %2 %1, all rights reserved")
                          .arg(inHtml(product.legal_name), QString::number(QDate::currentDate().year())));
    m_vendor->setTitle(tr("Vendor information:"));
    m_maker_site.label->setText(tr("Web-site company:"));
    m_maker_site.value->setText(siteLink(product.maker_site, product.maker_site));
    m_product_page.label->setText(tr("Web-site product:"));
    m_product_page.value->setText(siteLink(product.product_page, product.product_page));
    m_support.label->setText(tr("Technical support:"));
    m_support.value->setText(mailLink(product.support_address));
    m_warning->setText(tr("Warning: this program is protected by copyright law and international treaties. Whoever copies or "
                          "distributes it or a part of it without permission may be held liable."));
    m_ok->setText(tr("OK"));
    m_credits->setText(tr("Credits..."));
}

void AboutDlg::show_lic()
{
    LicDlg(this).showNotices();
}
