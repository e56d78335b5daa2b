#include "tables/Reader.h"

namespace QX_Table {

std::span<const uint8_t> Reader::Take(size_t bytes) {
    if (bytes > mFile.size() - mPosition) throw std::runtime_error("the data end early");
    mPosition += bytes;
    return mFile.subspan(mPosition - bytes, bytes);
}

uint32_t Reader::ReadUInt32_() {
    const auto bytes = Take(4);
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<uint32_t>(bytes[3]) << 24;
}

uint32_t Reader::ReadUInt32Variant() {
    uint32_t value = 0;
    for (uint32_t shift = 0;; shift += 7) {
        const uint32_t byte = Take(1)[0];
        value |= (byte & 0x7F) << (shift % 32);
        if (byte < 0x80) return value;
    }
}

float Reader::ReadFloat() { return std::bit_cast<float>(ReadUInt32_()); }

std::string Reader::ReadString() {
    const uint32_t offset = ReadUInt32_();
    if (offset >= mFile.size()) throw std::runtime_error("a text lies outside the file");
    const auto* text = reinterpret_cast<const char*>(mFile.data()) + offset;
    const void* end = std::memchr(text, 0, mFile.size() - offset);
    if (!end) throw std::runtime_error("a text runs past the end of the file");
    return {text, static_cast<const char*>(end)};
}

// Adds elements one by one: if the count is wrong, the data ends before much memory is used.
void Reader::Column(std::string_view, std::vector<int32_t>& values) {
    for (uint32_t left = ReadUInt32Variant(); left > 0; --left) values.push_back(ReadInt32());
}

void Reader::Column(std::string_view, std::vector<std::string>& values) {
    for (uint32_t left = ReadUInt32Variant(); left > 0; --left) values.push_back(ReadString());
}

}  // namespace QX_Table
