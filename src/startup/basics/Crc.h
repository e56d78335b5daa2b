#pragma once
#include "standard.h"

// Checksums: CRC-32 names files and keys of the update; CRC-64 is the ECMA-182 one.
class Crc {
public:
    static uint32_t Crc32(std::string_view text);
    static uint32_t Crc32(std::span<const uint8_t> bytes);
    static uint64_t Crc64(std::string_view text);
};
