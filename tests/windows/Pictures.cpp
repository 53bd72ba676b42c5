#include "tests/windows/Pictures.h"

#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"
#include "tests/windows/Screenshot.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QAccessible>
#include <QApplication>
#include <QDialog>
#include <QDir>
#include <QFile>
#include <QLabel>
#include <QLineEdit>
#include <QTest>
#include <QTextDocumentFragment>
#include <QToolButton>
#include <QTranslator>
#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <map>

namespace {

const QSize small_screen(1024, 728); // without the task bar

// The texts of all parts and Qt's own, while this lives.
class InLanguage {
public:
    explicit InLanguage(Language language)
    {
        get_product_info().set_language(language);
        if (language == English)
            return;
        for (auto [translator, name] : {std::pair(&m_qt, "qt"), std::pair(&m_own, "all")}) {
            const QString path = translation_file_path(QStringLiteral(".."), QLatin1String(name), language);
            EXPECT_TRUE(translator->load(path)) << qPrintable(path);
            QApplication::installTranslator(translator);
        }
    }
    ~InLanguage() { get_product_info().set_language(English); }

private:
    QTranslator m_qt, m_own;
};

// The main window's style sheet changes every window of its program. The companion's windows stand without it.
class InStyle {
public:
    InStyle()
    {
        QFile sheet(QStringLiteral("../navigator.qss"));
        if (!qEnvironmentVariableIsSet("WITHOUT_NAVIGATOR") && sheet.open(QIODevice::ReadOnly))
            qApp->setStyleSheet(QString::fromUtf8(sheet.readAll()));
    }
    ~InStyle() { qApp->setStyleSheet({}); }
};

QString text_of(const QWidget& widget)
{
    if (const auto* label = qobject_cast<const QLabel*>(&widget))
        return label->text();
    if (const auto* tool = qobject_cast<const QToolButton*>(&widget); tool && tool->toolButtonStyle() == Qt::ToolButtonIconOnly)
        return {};
    if (const auto* button = qobject_cast<const QAbstractButton*>(&widget))
        return button->text();
    return {};
}

std::string name_of(const QWidget& widget)
{
    return widget.metaObject()->className() + (" \"" + text_of(widget).toStdString()) + '"';
}

bool is_cut(const QWidget& widget)
{
    if (text_of(widget).isEmpty())
        return false;
    const auto* label = qobject_cast<const QLabel*>(&widget);
    if (label && label->wordWrap())
        return label->heightForWidth(label->width()) > label->height();
    const QSize needed = label ? label->minimumSizeHint() : widget.fontMetrics().size(Qt::TextShowMnemonic, text_of(widget));
    return needed.width() > widget.width() || needed.height() > widget.height();
}

// From the first widget at the upper left the Tab key goes down and to the right. A step up begins another column;
// one back to the left as well is a jump.
void check_tab_order(const QWidget& window)
{
    const auto place = [&](const QWidget* widget) { return widget->mapTo(&window, widget->rect().center()); };
    std::vector<const QWidget*> order;
    for (const QWidget* widget = window.nextInFocusChain(); widget != &window; widget = widget->nextInFocusChain())
        if (widget->isVisible() && widget->isEnabled() && (widget->focusPolicy() & Qt::TabFocus) && !widget->focusProxy())
            order.push_back(widget);
    const auto corner = [&](const QWidget* widget) { return widget->mapTo(&window, QPoint()); };
    const auto is_before = [&](const QWidget* one, const QWidget* other) {
        const QPoint difference = corner(one) - corner(other);
        return std::abs(difference.y()) > 10 ? difference.y() < 0 : difference.x() < 0;
    };
    const auto first = std::min_element(order.begin(), order.end(), is_before);
    std::rotate(order.begin(), first, order.end()); // it is a ring
    for (size_t i = 1; i < order.size(); ++i) {
        const QPoint from = place(order[i - 1]), to = place(order[i]);
        EXPECT_FALSE(to.y() < from.y() - 10 && to.x() < from.x())
            << "the tab key jumps from " << name_of(*order[i - 1]) << " to " << name_of(*order[i]);
    }
}

void check_layout(const QWidget& window)
{
    const QSize size = window.frameGeometry().size();
    EXPECT_TRUE(size.width() <= small_screen.width() && size.height() <= small_screen.height())
        << "too large for a small screen: " << size.width() << " x " << size.height();
    QList<const QWidget*> in_use; // to be read or clicked
    for (const QWidget* widget : window.findChildren<QWidget*>())
        if (widget->isVisible() && (!text_of(*widget).isEmpty() || widget->focusPolicy() & Qt::TabFocus))
            in_use += widget;
    const auto area = [&](const QWidget& widget) { return QRect(widget.mapTo(&window, QPoint()), widget.size()); };
    for (const QWidget* widget : in_use) {
        EXPECT_FALSE(is_cut(*widget)) << "cut: \"" << text_of(*widget).toStdString() << "\"";
        for (const QWidget* other : in_use) {
            const bool apart = other == widget || other->isAncestorOf(widget) || widget->isAncestorOf(other)
                            || !area(*widget).intersects(area(*other));
            EXPECT_TRUE(apart) << name_of(*widget) << " covers " << name_of(*other);
        }
    }
}

// A screen reader says nothing of what is typed there, so it has to say what belongs there.
void check_password_names(const QWidget& window)
{
    for (QLineEdit* field : window.findChildren<QLineEdit*>())
        if (field->isVisible() && field->echoMode() != QLineEdit::Normal) {
            EXPECT_FALSE(QAccessible::queryAccessibleInterface(field)->text(QAccessible::Name).isEmpty());
        }
}

// As web pages count it: from 1 for the same brightness to 21 for black on white.
double contrast(QRgb one, QRgb other)
{
    const auto brightness = [](QRgb colour) {
        const auto part = [](int value) { return std::pow(value / 255.0, 2.2); };
        return 0.2126 * part(qRed(colour)) + 0.7152 * part(qGreen(colour)) + 0.0722 * part(qBlue(colour)) + 0.05;
    };
    const auto [darker, lighter] = std::minmax({brightness(one), brightness(other)});
    return lighter / darker;
}

// From 0 for a text that nobody can see to 1 for one that everybody can read: what stands out most from the colour that most
// of the area has. Of a selected text Windows' own colours decide, which may be less.
double readability(const QImage& area)
{
    constexpr double readable = 3;
    std::map<QRgb, int> colours;
    for (int y = 0; y < area.height(); ++y)
        for (int x = 0; x < area.width(); ++x)
            ++colours[area.pixel(x, y)];
    const QRgb ground = std::ranges::max_element(colours, {}, &std::pair<const QRgb, int>::second)->first;
    double most = 1;
    for (const auto& [colour, count] : colours)
        most = std::max(most, contrast(ground, colour));
    const QPalette& system = QApplication::palette();
    const bool is_selected = ground == system.color(QPalette::Highlight).rgb();
    constexpr double thinned = 0.9; // the strokes of small letters are thinner than a pixel
    const double expected = thinned * contrast(ground, system.color(QPalette::HighlightedText).rgb());
    return most / (is_selected ? std::min(expected, readable) : readable);
}

// With the colours that Windows has just now, see CONTRAST in cmake/run-windows.
void check_colours(const QWidget& window, const QImage& picture)
{
    const double scale = double(picture.width()) / window.width();
    const auto check = [&](const QWidget& widget, const QRect& place, const QString& text) {
        const QRect seen = place & widget.visibleRegion().boundingRect();
        if (text.trimmed().isEmpty() || !widget.isEnabled() || seen.width() < 4 || seen.height() < place.height())
            return;
        const QPoint corner = widget.mapTo(&window, seen.topLeft());
        const QRect area(corner * scale, seen.size() * scale);
        EXPECT_GE(readability(picture.copy(area & picture.rect())), 1) << "cannot be read: \"" << text.toStdString() << '"';
    };
    for (const QWidget* widget : window.findChildren<QWidget*>()) {
        if (const auto* field = qobject_cast<const QLineEdit*>(widget))
            check(*field, field->rect().adjusted(3, 3, -3, -3), field->displayText()); // without its frame
        else
            check(*widget, widget->rect(), QTextDocumentFragment::fromHtml(text_of(*widget)).toPlainText());
    }
    for (const auto* view : window.findChildren<QAbstractItemView*>())
        for (int row = 0; view->model() && row < std::min(view->model()->rowCount(), 30); ++row)
            for (int column = 0; column < view->model()->columnCount(); ++column) {
                const QModelIndex cell = view->model()->index(row, column);
                check(*view->viewport(), view->visualRect(cell).adjusted(1, 1, -1, -1), cell.data().toString());
            }
}

void take_picture(QWidget& window, Language language)
{
    QTest::qWait(150); // animations have begun
    check_layout(window);
    check_password_names(window);
    check_tab_order(window);
    const QString name = QLatin1String(testing::UnitTest::GetInstance()->current_test_info()->name());
    const QDir folder(qEnvironmentVariable("PICTURES", QStringLiteral("pictures")));
    folder.mkpath(QStringLiteral("."));
    const QImage picture = take_screenshot(window, folder.filePath(name + QLatin1Char('-') + QLatin1String(language_suffix(language))));
    check_colours(window, picture);
}

const Language languages[] = {English, Russian, German};

}

void pictures::show_made(const std::function<QWidget*()>& make)
{
    const InStyle styled;
    for (const Language language : languages) {
        SCOPED_TRACE(language_suffix(language));
        const InLanguage translated(language);
        const std::unique_ptr<QWidget> window(make());
        WindowUser::open(*window);
        take_picture(*window, language);
    }
}

void pictures::show_modal(const std::function<void()>& run)
{
    const InStyle styled;
    for (const Language language : languages) {
        SCOPED_TRACE(language_suffix(language));
        const InLanguage translated(language);
        WindowUser user;
        user.next_window([&](QWidget& window) {
            take_picture(window, language);
            if (auto* dialog = qobject_cast<QDialog*>(&window))
                dialog->done(QDialog::Rejected);
        });
        run();
    }
}
