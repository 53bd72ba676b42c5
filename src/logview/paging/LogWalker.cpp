#include "logview/paging/LogWalker.h"

#include <QObject>
#include <algorithm>

uint64_t LogWalker::pageCount(uint64_t total)
{
    return std::max<uint64_t>((total + page_size - 1) / page_size, 1);
}

ErrorCode LogWalker::gotoPage(uint64_t number, LogPageView& view, QString& error)
{
    if (number == 0 || number > m_page_count) {
        error = QObject::tr("Page number out of range");
        return Error::Failure;
    }
    return load(number - 1, view, error);
}

// Loads the page, or the last one when the log is shorter. Entries come and go between two requests:
// when the answer shows that another page was meant, that one is fetched too.
ErrorCode LogWalker::load(uint64_t page, LogPageView& view, QString& error)
{
    uint64_t count = m_page_count;
    uint64_t fetched = 0;
    for (int attempt = 0; attempt < 2 && (attempt == 0 || fetched != std::min(page, count - 1)); ++attempt) {
        fetched = std::min(page, count - 1);
        uint64_t total = 0;
        const ErrorCode result =
            fetch(m_newest_first, m_filter, uint32_t(fetched * page_size), page_size, view.entries, total, error);
        if (result != Error::Success)
            return result;
        count = pageCount(total);
    }
    m_page = fetched;
    m_page_count = count;
    view.number = m_page + 1;
    view.count = m_page_count;
    return Error::Success;
}
