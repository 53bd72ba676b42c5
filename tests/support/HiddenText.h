// HiddenText.h
// A secret that a test uses and then looks for in the memory of its own program. It is kept
// masked, so that the search does not find it in its own hands.
#pragma once

#include <cstring>
#include <string>
#include <windows.h>

class HiddenText {
public:
    explicit HiddenText(const char* text)
    {
        for (; *text; ++text)
            m_masked += wchar_t(*text ^ mask);
    }

    std::wstring shown() const // for the caller to overwrite
    {
        std::wstring text = m_masked;
        for (wchar_t& character : text)
            character ^= mask;
        return text;
    }

    // In memory that the program can write, with characters of the given type, that many bytes apart.
    template <class Character> int copies_in_memory(size_t distance = sizeof(Character)) const
    {
        int copies = 0;
        MEMORY_BASIC_INFORMATION region;
        for (const char* start = nullptr; VirtualQuery(start, &region, sizeof region); start += region.RegionSize) {
            start = static_cast<const char*>(region.BaseAddress);
            const size_t size = m_masked.size() * distance;
            if (region.State != MEM_COMMIT || region.Protect != PAGE_READWRITE || region.RegionSize < size)
                continue;
            // Of a copy, for another thread may give the memory back meanwhile.
            SIZE_T length = 0;
            auto* const copy = static_cast<char*>(VirtualAlloc(nullptr, region.RegionSize, MEM_RESERVE | MEM_COMMIT, PAGE_READWRITE));
            if (copy && ReadProcessMemory(GetCurrentProcess(), start, copy, region.RegionSize, &length))
                for (size_t place = 0; place <= length - size; ++place)
                    copies += is_at<Character>(copy + place, distance);
            VirtualFree(copy, 0, MEM_RELEASE);
        }
        return copies;
    }

private:
    static constexpr wchar_t mask = 0x15;

    template <class Character> bool is_at(const char* memory, size_t distance) const
    {
        for (const wchar_t masked : m_masked) {
            Character character;
            std::memcpy(&character, memory, sizeof character);
            if ((character ^ mask) != masked)
                return false;
            memory += distance;
        }
        return true;
    }

    std::wstring m_masked;
};
