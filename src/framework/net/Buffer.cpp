/*
 * Copies numbers and texts to and from a byte string; a reader only moves forward until Load gives
 * it new bytes and starts again at 0.
 */
#include "framework/net/Buffer.h"

#include <bit>

namespace VurHotfixRunTime {

static_assert(std::endian::native == std::endian::little, "values are copied as they lie in memory");

void BufferReader::Load(std::string bytes) {
    mBytes = std::move(bytes);
    mPosition = 0;
}

BufferReader& BufferReader::Read(uint8_t& value) {
    // Past the end the position stays put, so further reads give 255 again, which the int8_t
    // overload turns into -1.
    value = mPosition < mBytes.size() ? static_cast<uint8_t>(mBytes[mPosition++]) : 255;
    return *this;
}

BufferReader& BufferReader::Read(int8_t& value) {
    uint8_t byte;
    Read(byte);
    value = static_cast<int8_t>(byte);
    return *this;
}

BufferReader& BufferReader::Read(std::string& value) {
    value = Rest();
    mPosition = mBytes.size();
    return *this;
}

void BufferReader::ReadBytes(void* to, size_t size) {
    // The position never passes the size, so the subtraction cannot wrap; a failed read moves
    // nothing.
    if (mBytes.size() - mPosition < size) throw std::out_of_range("the data end too early");
    std::memcpy(to, mBytes.data() + mPosition, size);
    mPosition += size;
}

BufferWriter& BufferWriter::Write(std::string_view bytes) {
    if (bytes.size() > std::numeric_limits<uint16_t>::max()) throw std::length_error("too many bytes for one field");
    // The cast picks the size written: two bytes, where a plain size_t would take its full width.
    Write(static_cast<uint16_t>(bytes.size()));
    mBytes.append(bytes);
    return *this;
}

}  // namespace VurHotfixRunTime
