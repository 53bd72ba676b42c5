// Conversion.h
// The pattern for the filter driver: enciphers or deciphers a system partition in place, as SystemPartition.h asks, so
// that the power may fail after any write, again and again.
//
// From step() to the next one, or to settle(), the marked sectors belong to the conversion: whoever wants to write them
// waits. After a failure all writes to the partition wait until a call succeeds.
#pragma once

#include "boot/SystemPartition.h"

#include <string.h>

// `Drive` has `bool read(uint64_t sector, void* data, uint32_t count)` and the same `write`, which ends when the drive
// holds the data for good.
template <class Drive>
class Conversion {
public:
    // From where the last one got to. False when the drive fails or the cipher is unknown.
    bool begin(Drive* drive, const BootKey& key)
    {
        m_drive = drive;
        m_key = key;
        m_gost.set_key(key.key);
        m_aes.set_key(key.key);
        m_blowfish.set_key(key.key);
        return key.cipher_id >= GostSectorCipher::Id && key.cipher_id <= BlowfishSectorCipher::Id && resume();
    }

    uint64_t total() const { return m_key.partition_size; }
    uint64_t position() const { return m_position; } // everything below is enciphered

    // Converts the next sectors, if there are any.
    bool step(bool enciphers)
    {
        if (!m_is_sound && !resume())
            return false;
        const uint64_t left = enciphers ? m_key.partition_size - m_position : m_position;
        const uint32_t count = left / SectorSize < ConversionProgress::MostMarks ? left / SectorSize : ConversionProgress::MostMarks;
        if (count == 0)
            return settle();
        const uint64_t end = enciphers ? m_position + count * SectorSize : m_position;
        const uint64_t first = end / SectorSize - count;

        // The boot code has to know, before the sectors change, by what it will tell them apart.
        m_is_sound = false;
        if (!m_drive->read(partition() + first, m_sectors, count))
            return false;
        if (enciphers)
            change_all(first, count, true);
        m_progress.converted = first * SectorSize;
        m_progress.marked = count;
        for (uint32_t i = 0; i < count; ++i)
            memcpy(m_progress.marks[i], m_sectors[i], sizeof m_progress.marks[i]);
        if (!save_progress())
            return false;
        if (!enciphers)
            change_all(first, count, false);
        m_is_sound = m_drive->write(partition() + first, m_sectors, count);
        m_position = enciphers ? end : first * SectorSize;
        return m_is_sound;
    }

    // Leaves no sector marked.
    bool settle()
    {
        if (!m_is_sound)
            return resume();
        m_progress.converted = m_position;
        m_progress.marked = 0;
        m_is_sound = save_progress();
        return m_is_sound;
    }

private:
    uint64_t partition() const { return m_key.partition_offset / SectorSize; }

    // Enciphers what is marked, since the drive may hold any part of the last step.
    bool resume()
    {
        if (!read_progress())
            return false;
        const uint64_t first = m_progress.converted / SectorSize;
        const uint32_t count = m_progress.marked;
        if (count && !m_drive->read(partition() + first, m_sectors, count))
            return false;
        // Boot loaders write plain sectors here, which do not become what their marks say. Without new marks a second
        // power failure would leave them enciphered, but taken for plain.
        bool fit = true;
        for (uint32_t i = 0; i < count; ++i) {
            uint8_t(&mark)[8] = m_progress.marks[i];
            if (memcmp(m_sectors[i], mark, sizeof mark) == 0)
                continue;
            change(m_sectors[i], first + i, true);
            fit = fit && memcmp(m_sectors[i], mark, sizeof mark) == 0;
            memcpy(mark, m_sectors[i], sizeof mark);
        }
        if (!fit && !save_progress())
            return false;
        if (count && !m_drive->write(partition() + first, m_sectors, count))
            return false;
        m_position = (first + count) * SectorSize;
        m_is_sound = true;
        return count == 0 || settle();
    }

    bool read_progress()
    {
        ConversionProgress copy;
        bool found = false;
        for (int place = 0; place < 2; ++place)
            if (m_drive->read(BootArea::States[place], &copy, 1) && copy.is_whole()
                && (!found || copy.counter > m_progress.counter)) {
                m_progress = copy;
                m_newest = place;
                found = true;
            }
        return found;
    }

    // The newest copy stays until the other one is on the drive.
    bool save_progress()
    {
        m_progress.partition_offset = m_key.partition_offset;
        ++m_progress.counter;
        m_progress.sum = m_progress.sum_of_rest();
        return m_drive->write(BootArea::States[1 - m_newest], &m_progress, 1)
            && m_drive->write(BootArea::States[m_newest], &m_progress, 1);
    }

    void change_all(uint64_t first, uint32_t count, bool enciphers)
    {
        for (uint32_t i = 0; i < count; ++i)
            change(m_sectors[i], first + i, enciphers);
    }
    void change(uint8_t* sector, uint64_t number, bool enciphers) const
    {
        switch (m_key.cipher_id) {
        case GostSectorCipher::Id: return change(m_gost, sector, number, enciphers);
        case AesSectorCipher::Id: return change(m_aes, sector, number, enciphers);
        default: return change(m_blowfish, sector, number, enciphers);
        }
    }
    template <class Cipher>
    static void change(const Cipher& cipher, uint8_t* sector, uint64_t number, bool enciphers)
    {
        enciphers ? cipher.encipher(sector, number) : cipher.decipher(sector, number);
    }

    Drive* m_drive = nullptr;
    BootKey m_key;
    GostSectorCipher m_gost{};
    AesSectorCipher m_aes{};
    BlowfishSectorCipher m_blowfish{};
    ConversionProgress m_progress{}; // as last written
    int m_newest = 0;                // where a whole copy of it is
    uint64_t m_position = 0;
    bool m_is_sound = false; // the drive is known to hold what the members say
    uint8_t m_sectors[ConversionProgress::MostMarks][SectorSize]{};
};
