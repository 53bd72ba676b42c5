/* StandInControl.h
   What only the stand-in of the disk-encryption driver understands, beside the driver's own control
   codes: tests tell it how to answer and ask what it was told. Shared by the driver, in C, and the tests. */
#pragma once

#include <stdint.h>

#define BRASK_STANDIN_CODE(function) (0x22E000u | ((function) << 2))

/* Input: StandInAnswer. */
#define BRASK_STANDIN_ANSWER BRASK_STANDIN_CODE(0x8F0)
/* Output: the record of the last attach request as it arrived. */
#define BRASK_STANDIN_LAST_ATTACH BRASK_STANDIN_CODE(0x8F1)
/* Input: StandInConversion. */
#define BRASK_STANDIN_CONVERSION BRASK_STANDIN_CODE(0x8F2)
/* Input: a 64-bit count and 16-bit ids, as the list request answers them. */
#define BRASK_STANDIN_CIPHERS BRASK_STANDIN_CODE(0x8F3)
/* Output: StandInVolumes. */
#define BRASK_STANDIN_VOLUMES BRASK_STANDIN_CODE(0x8F4)

#pragma pack(push, 1)

/* The next `times` requests with `code` end with `status` and nothing else happens. A status of 0 lets an
   attach "succeed" although no drive letter appears. */
struct StandInAnswer {
    uint32_t code;
    uint32_t status;
    uint32_t times;
};

/* What the query of an attached volume answers from now on. */
struct StandInConversion {
    uint16_t volume;
    uint64_t end;
    uint64_t position;
    uint32_t active;
};

struct StandInVolumes {
    uint32_t count;
    uint16_t numbers[26];
    char letters[26];
};

#pragma pack(pop)
