// Named by the C library of 64-bit hosts, which is all that is missing to compile for 32 bits.
