/* zelt.h
   Between the driver's frame, in C as the kernel's headers are, and its work in C++. */
#pragma once

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif

/* Sectors of a file; null when it cannot be opened. Transfers answer 0 on failure. */
void* open_image(const wchar_t* path);
void close_image(void* image);
int transfer_image(void* image, int writes, uint64_t sector, void* data, uint32_t count);

/* Answers one request with a status of the kernel. The record is input and output. */
uint32_t answer_request(uint32_t code, void* record, uint32_t size, uint32_t room, uint32_t* answered);
void end_conversion(void);

#ifdef __cplusplus
}
#endif
