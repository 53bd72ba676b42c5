// Starts the disk-encryption driver's stand-in in the current Windows. It stays for every later start of Windows.
#include "standins/brask/DiskDriverStandIn.h"

#include <cstdio>
#include <exception>

int main()
{
    try {
        DiskDriverStandIn driver;
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
