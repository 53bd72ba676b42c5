#include "common/events/XList.h"

#include <stdexcept>

void XListNode::hook(XListNode& before)
{
    if (linked())
        throw std::logic_error("XListNode::hook: List node already linked.");
    m_next = &before;
    m_previous = before.m_previous;
    m_previous->m_next = this;
    before.m_previous = this;
}

void XListNode::unhook()
{
    if (!linked())
        throw std::logic_error("XListNode::unhook: List node not linked.");
    unlink();
}

void XListNode::unlink() noexcept
{
    m_previous->m_next = m_next;
    m_next->m_previous = m_previous;
    m_next = m_previous = this;
}
