#include "framework/messages/MessageCodec.h"

#include <bit>

static_assert(std::endian::native == std::endian::little, "fixed-width values are copied as they stand");

namespace Msg {

bool Message::MergeFrom(std::string_view bytes) { return Reader(bytes).ReadFields(*this); }

void Message::WriteTo(std::string& output) const {
    Writer writer;
    WriteFields(writer);
    output.append(writer.Bytes());
}

size_t Message::CalculateSize() const {
    Writer writer;
    WriteFields(writer);
    return writer.Bytes().size();
}

bool Reader::Read(std::string& text) {
    uint64_t length;
    if (!ReadLength(length)) return false;
    text.assign(reinterpret_cast<const char*>(mAt), length);
    mAt += length;
    return true;
}

bool Reader::ReadLongVarint(uint64_t& value) {
    value = 0;
    for (int shift = 0; shift < 70 && mAt < mEnd; shift += 7) {
        uint8_t byte = *mAt++;
        value |= uint64_t(byte & 0x7F) << shift;
        if (byte < 0x80) return true;
    }
    return false;
}

bool Reader::ReadFixed(void* value, size_t size) {
    if (size_t(mEnd - mAt) < size) return false;
    std::memcpy(value, mAt, size);
    mAt += size;
    return true;
}

bool Reader::Skip(uint32_t tag) {
    uint64_t number;
    switch (tag & 7) {
        case Varint: return ReadVarint(number);
        case Fixed64: return SkipBytes(8);
        case Length: return ReadLength(number) && SkipBytes(number);
        case GroupStart: return SkipGroup(tag >> 3);
        case Fixed32: return SkipBytes(4);
        default: return false;
    }
}

bool Reader::SkipBytes(uint64_t count) {
    if (count > uint64_t(mEnd - mAt)) return false;
    mAt += count;
    return true;
}

bool Reader::SkipGroup(uint32_t number) {
    if (mDepth == kDeepest) return false;
    mDepth++;
    uint32_t tag;
    bool isRead = ReadTag(tag);
    while (isRead && (tag & 7) != GroupEnd) isRead = Skip(tag) && ReadTag(tag);
    mDepth--;
    return isRead && tag >> 3 == number;
}

void Writer::WriteElement(uint32_t tag, const std::string& text) {
    WriteBytes(text.data(), text.size());
    WriteVarint(text.size());
    WriteVarint(tag);
}

// Writes a large number, such as a player's id, with all its bytes at once: 56 bits are spread to seven a byte, and
// every byte but the last gets the mark that more follow.
void Writer::WriteLongVarint(uint64_t value) {
    constexpr uint64_t kMore = 0x8080808080808080;
    if (mAt - mStart < 10) Grow(10);
    if (value < 0x4000) {
        *--mAt = char(value >> 7);
        *--mAt = char(value | 0x80);
        return;
    }
    uint64_t rest = value >> 56;
    if (rest) WriteVarint(rest);
    int size = rest ? 8 : (std::bit_width(value) + 6) / 7;
    uint64_t bytes = (value & 0x0FFFFFFF) | (value & 0x00FFFFFFF0000000) << 4;
    bytes = (bytes & 0x00003FFF00003FFF) | (bytes & 0x0FFFC0000FFFC000) << 2;
    bytes = (bytes & 0x007F007F007F007F) | (bytes & 0x3F803F803F803F80) << 1;
    bytes |= rest ? kMore : kMore & ((uint64_t(1) << 8 * (size - 1)) - 1);
    // Stores eight bytes, even for a shorter number: the room in front of the number is still free.
    bytes <<= 8 * (8 - size);
    std::memcpy(mAt - 8, &bytes, 8);
    mAt -= size;
}

void Writer::WriteBytes(const void* bytes, size_t size) {
    if (size_t(mAt - mStart) < size) Grow(size);
    mAt -= size;
    std::memcpy(mAt, bytes, size);
}

void Writer::Grow(size_t missing) {
    size_t used = Size(), room = std::bit_ceil(used + missing) * 2;
    auto larger = std::make_unique_for_overwrite<char[]>(room);
    std::memcpy(larger.get() + room - used, mAt, used);
    mLarge = std::move(larger);
    mStart = mLarge.get();
    mEnd = mStart + room;
    mAt = mEnd - used;
}

}  // namespace Msg
