#include "startup/basics/Crc.h"

#include <zlib.h>

uint32_t Crc::Crc32(std::string_view text) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size()));
}

uint32_t Crc::Crc32(std::span<const uint8_t> bytes) {
    return static_cast<uint32_t>(crc32_z(0, bytes.data(), bytes.size()));
}

uint64_t Crc::Crc64(std::string_view text) {
    static const auto table = [] {
        std::array<uint64_t, 256> steps{};
        for (uint64_t byte = 0; byte < steps.size(); ++byte) {
            uint64_t value = byte << 56;
            for (int bit = 0; bit < 8; ++bit) value = value << 1 ^ (value >> 63 ? 0x42F0E1EBA9EA3693 : 0);
            steps[byte] = value;
        }
        return steps;
    }();
    uint64_t running = ~uint64_t{0};
    for (const char letter : text)
        running = table[(running >> 56 ^ static_cast<uint8_t>(letter)) & 0xFF] ^ running << 8;
    return ~running;
}
