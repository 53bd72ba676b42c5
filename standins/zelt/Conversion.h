// Conversion.h
// Enciphers or deciphers a system partition in place, as src/boot/SystemPartition.h asks of a filter driver: in steps
// that may be cut short after any write.
#pragma once

#include "boot/SystemPartition.h"

#include <string.h>

// `Drive` has `bool read(uint64_t sector, void* data, uint32_t count)` and the same `write`.
template <class Drive>
class Conversion {
public:
    // From where the last one got to; a step that was cut short is ended first, so that the position tells everything.
    // False when the drive fails or the cipher is unknown.
    bool begin(Drive* drive, const BootKey& key)
    {
        m_drive = drive;
        m_key = key;
        m_gost.set_key(key.key);
        m_aes.set_key(key.key);
        m_blowfish.set_key(key.key);
        return key.cipher_id >= GostSectorCipher::Id && key.cipher_id <= BlowfishSectorCipher::Id
            && m_drive->read(BootArea::Progress, &m_progress, 1) && (m_progress.marked == 0 || step(true));
    }

    uint64_t total() const { return m_key.partition_size; }
    uint64_t position() const { return m_progress.converted; }

    // False when the drive fails; the next call repeats the step then.
    bool step(bool enciphers)
    {
        if (m_progress.marked == 0 && !mark_next(enciphers))
            return false;
        if (m_progress.marked == 0)
            return true;
        const uint64_t first = m_progress.converted / SectorSize;
        const uint32_t count = uint32_t(m_progress.marked);
        if (!m_drive->read(partition() + first, m_sectors, count))
            return false;
        for (uint32_t i = 0; i < count; ++i) {
            const bool enciphered = memcmp(m_sectors[i], m_progress.marks[i], sizeof m_progress.marks[i]) == 0;
            if (enciphered != enciphers)
                change(m_sectors[i], first + i, enciphers);
        }
        if (!m_drive->write(partition() + first, m_sectors, count))
            return false;
        return set_progress({enciphers ? m_progress.converted + count * SectorSize : m_progress.converted, 0, {}});
    }

private:
    uint64_t partition() const { return m_key.partition_offset / SectorSize; }

    // Tells the boot code, before they change, by what the next sectors will be known.
    bool mark_next(bool enciphers)
    {
        const uint64_t converted = m_progress.converted / SectorSize;
        const uint64_t left = enciphers ? m_key.partition_size / SectorSize - converted : converted;
        const uint32_t count = uint32_t(left < ConversionProgress::MostMarks ? left : ConversionProgress::MostMarks);
        const uint64_t first = enciphers ? converted : converted - count;
        if (count == 0)
            return true;
        if (!m_drive->read(partition() + first, m_sectors, count))
            return false;
        ConversionProgress next{first * SectorSize, count, {}};
        for (uint32_t i = 0; i < count; ++i) {
            if (enciphers)
                change(m_sectors[i], first + i, true);
            memcpy(next.marks[i], m_sectors[i], sizeof next.marks[i]);
        }
        return set_progress(next);
    }

    bool set_progress(const ConversionProgress& progress)
    {
        if (!m_drive->write(BootArea::Progress, &progress, 1))
            return false;
        m_progress = progress;
        return true;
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
    ConversionProgress m_progress{};
    uint8_t m_sectors[ConversionProgress::MostMarks][SectorSize]{};
};
