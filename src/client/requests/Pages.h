// Pages.h
// Lists that the service gives out page by page.
#pragma once

#include "protocol/messages/BaseMessages.h"

// Asks for one page after another until the whole list is there, a page is empty, or the service answers
// PastEnd, which is also a normal end. `ask` sends the request and answers the service's own code when it
// refused; `take` gets every page and answers the number of its items.
template <class Reply, class Request, class Ask, class Take>
ErrorCode read_pages(Request request, uint32_t page_size, Ask ask, Take take)
{
    uint32_t start = 0, count = 0, total = 0;
    do {
        request.set_range(start, page_size);
        Reply page;
        const ErrorCode result = ask(request, page);
        if (result != Error::Success)
            return result == Error::PastEnd ? Error::Success : result;
        count = uint32_t(take(page));
        start += count;
        total = page.total;
    } while (count != 0 && start < total);
    return Error::Success;
}
