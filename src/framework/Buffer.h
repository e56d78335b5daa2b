#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Reads values from bytes of its own, the low byte first.
class BufferReader {
public:
    BufferReader() = default;
    explicit BufferReader(std::span<const uint8_t> bytes) { Load(bytes); }
    void Load(std::span<const uint8_t> bytes);

    // A single byte missing at the end reads as 255.
    BufferReader& Read(uint8_t& value);
    BufferReader& Read(int8_t& value);
    // Everything up to the end.
    BufferReader& Read(std::vector<uint8_t>& value);
    // Throws std::out_of_range past the end.
    template <class T>
    requires(std::is_arithmetic_v<T> && sizeof(T) > 1) BufferReader& Read(T& value) {
        ReadBytes(&value, sizeof value);
        return *this;
    }

    std::span<const uint8_t> Rest() const { return std::span(mBytes).subspan(mPosition); }
    size_t Position() const { return mPosition; }

private:
    void ReadBytes(void* to, size_t size);
    std::vector<uint8_t> mBytes;
    size_t mPosition = 0;
};

// Collects values, the low byte first. Its memory stays for the next use.
class BufferWriter {
public:
    template <class T>
    requires std::is_arithmetic_v<T> BufferWriter& Write(T value) {
        std::memcpy(Grow(sizeof value), &value, sizeof value);
        return *this;
    }
    // A 16-bit length, then the bytes. Throws std::length_error when the length does not hold them.
    BufferWriter& Write(std::span<const uint8_t> bytes);
    // Room for so many more bytes, to be filled at once.
    uint8_t* Grow(size_t size);
    void Clear() { mBytes.clear(); }

    std::span<uint8_t> Bytes() { return mBytes; }

private:
    std::vector<uint8_t> mBytes;
};

}  // namespace VurHotfixRunTime
