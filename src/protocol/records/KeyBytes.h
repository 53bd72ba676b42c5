// KeyBytes.h
// An opened key in a message: 16-bit length, then the bytes. Only KeyMaterial ever holds them,
// because it overwrites itself.
#pragma once

#include "common/streams/FormatStream.h"
#include "crypto/keys/KeyMaterial.h"

void write_value(FormatStream& stream, const KeyMaterial& key);

// What goes beyond KeyMaterial::MaxLength is read and dropped.
void read_value(FormatStream& stream, KeyMaterial& key);
