#include "mainwindow/pages/StartPageNav.h"

#include "common/settings/ProductInfo.h"
#include "mainwindow/pages/ProductLinks.h"

#include <QDate>
#include <QVariant>
#include <QVBoxLayout>

namespace {

QLabel* make_label(const char* style_class)
{
    auto* label = new QLabel;
    label->setProperty("class", QLatin1String(style_class));
    return label;
}

}

StartPageNav::StartPageNav(QWidget* parent)
    : QLabel(parent),
      m_header(make_label("header QLabel")),
      m_welcome(make_label("welcome QLabel")),
      m_intro(make_label("intro QLabel")),
      m_functions_heading(make_label("welcome QLabel")),
      m_footer(make_label("footer QLabel")),
      m_functions(new QGridLayout)
{
    setProperty("class", QStringLiteral("start-page QLabel"));
    setSizePolicy(QSizePolicy::Minimum, QSizePolicy::MinimumExpanding);
    setMinimumHeight(428);
    m_header->setFixedHeight(114);
    m_welcome->setWordWrap(true);
    m_intro->setWordWrap(true);
    m_intro->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    m_functions_heading->setContentsMargins(0, 6, 0, 0);
    m_footer->setOpenExternalLinks(true);
    m_footer->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);

    auto* texts = new QVBoxLayout;
    texts->setContentsMargins(16, 10, 16, 8);
    for (QLabel* label : {m_welcome, m_intro, m_functions_heading})
        texts->addWidget(label);
    m_functions->setContentsMargins(16, 0, 16, 2);
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->addWidget(m_header);
    rows->addLayout(texts);
    rows->addLayout(m_functions);
    rows->addStretch(1);
    rows->addWidget(m_footer, 0, Qt::AlignBottom);
    retranslateUi(English);
}

void StartPageNav::retranslateUi(int language)
{
    ProductInfo& product = get_product_info();
    product.set_language(uint32_t(language));
    const QString maker = inHtml(product.maker_name), name = inHtml(product.display_name);
    m_welcome->setText(tr("<b>Welcome to %1 %2!</b>").arg(maker, name));
    m_intro->setText(tr("<p>%1 %2 protects confidential data from unauthorized access with a rich a set of cryptographic "
                        "tools.</p>").arg(maker, name));
    m_functions_heading->setText(tr("<b>Available functions:</b>"));
    m_footer->setText(QStringLiteral("<style>a { color: white; }</style>")
                      + tr("<p>Technical support, e-mail: %1<br>&copy; %3 %2, all rights reserved</p>")
                            .arg(mailLink(product.support_address), siteLink(product.maker_site, product.legal_name),
                                 QString::number(QDate::currentDate().year())));
}

void StartPageNav::addFunctionWidget(QWidget* widget)
{
    m_functions->addWidget(widget, m_function_count / 2, m_function_count % 2, Qt::AlignLeft);
    ++m_function_count;
}
