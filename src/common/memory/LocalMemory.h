// LocalMemory.h
// What a system call has allocated for its caller, who gives it back with LocalFree.
#pragma once

#include <memory>

struct FreeLocal {
    void operator()(void* memory) const;
};

template <class Content = void> using LocalMemory = std::unique_ptr<Content, FreeLocal>;
