#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Reads values from bytes of its own, the low byte first.
class BufferReader {
public:
    BufferReader() = default;
    explicit BufferReader(std::string bytes) { Load(std::move(bytes)); }
    void Load(std::string bytes);

    // Read one byte; a byte missing at the end counts as 255.
    BufferReader& Read(uint8_t& value);
    BufferReader& Read(int8_t& value);
    // Reads everything up to the end.
    BufferReader& Read(std::string& value);
    // Reads a number; throws std::out_of_range if the bytes end before it does.
    template <class T>
    requires(std::is_arithmetic_v<T> && sizeof(T) > 1) BufferReader& Read(T& value) {
        ReadBytes(&value, sizeof value);
        return *this;
    }

    std::string_view Rest() const { return std::string_view(mBytes).substr(mPosition); }
    size_t Position() const { return mPosition; }

private:
    void ReadBytes(void* to, size_t size);
    std::string mBytes;
    size_t mPosition = 0;
};

// Collects values, the low byte first. Its memory stays for the next use.
class BufferWriter {
public:
    template <class T>
    requires std::is_arithmetic_v<T> BufferWriter& Write(T value) {
        mBytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    // Writes a 16-bit length, then the bytes. Throws std::length_error when there are too many for the length.
    BufferWriter& Write(std::string_view bytes);
    void Clear() { mBytes.clear(); }
    std::string& Bytes() { return mBytes; }

private:
    std::string mBytes;
};

}  // namespace VurHotfixRunTime
