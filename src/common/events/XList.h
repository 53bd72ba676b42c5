// XList.h
// Doubly linked list whose links live inside the listed objects, so linking never takes memory.
// A listed class derives from XListNode. The owner of the list guards it; nothing here locks.
#pragma once

#include <cstddef>

class XListNode {
public:
    XListNode() = default;
    ~XListNode() { unlink(); }
    XListNode(const XListNode&) = delete;
    XListNode& operator=(const XListNode&) = delete;

    bool linked() const { return m_next != this; }

    // Both raise std::logic_error for a node that is already, or not, in a list.
    void hook(XListNode& before);
    void unhook();

    void unlink() noexcept; // a node in no list stays as it is

private:
    template <typename Item> friend class XList;

    XListNode* m_next = this;
    XListNode* m_previous = this;
};

template <typename Item> class XList {
public:
    ~XList() { clear(); }

    bool empty() const { return !m_head.linked(); }
    void push_back(Item& item) { static_cast<XListNode&>(item).hook(m_head); }

    // Null past the last member.
    Item* front() const { return item(m_head.m_next); }
    Item* after(const Item& member) const { return item(static_cast<const XListNode&>(member).m_next); }

    Item* pop_front()
    {
        Item* first = front();
        if (first)
            first->unhook();
        return first;
    }

    // All members in their order, in one step, into a list that is empty.
    void move_to(XList& other)
    {
        if (empty())
            return;
        other.m_head.hook(m_head);
        m_head.unhook();
    }

    void clear()
    {
        while (pop_front()) { }
    }

    size_t size() const // counts
    {
        size_t count = 0;
        for (const XListNode* node = m_head.m_next; node != &m_head; node = node->m_next)
            ++count;
        return count;
    }

private:
    Item* item(XListNode* node) const { return node == &m_head ? nullptr : static_cast<Item*>(node); }

    XListNode m_head;
};
