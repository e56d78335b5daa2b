// Messages as bytes: the Protocol Buffers wire format, for the kinds of fields that the messages use.
#include <bit>

#include "framework/MessageType.h"
#include "framework/OrderedMap.h"

static_assert(std::endian::native == std::endian::little, "fixed-width values are copied as they stand");

namespace Msg {
namespace {

// The order gives the numbers 0 to 5 that stand in the low three bits of a tag; the field number
// is above them. Field 3 with a Length has the tag 3 << 3 | 2 = 26.
enum WireType : uint32_t { Varint, Fixed64, Length, GroupStart, GroupEnd, Fixed32 };

constexpr int kDeepest = 64;  // messages within messages; deeper ones are refused

// For a list of numbers this is the wire type of a single element. The packed form, which comes as
// a Length, is dealt with in ReadField.
WireType WireTypeOf(FieldKind kind) {
    switch (kind) {
        case FieldKind::Float:
        case FieldKind::FloatList: return Fixed32;
        case FieldKind::Double: return Fixed64;
        case FieldKind::String:
        case FieldKind::StringList:
        case FieldKind::Message:
        case FieldKind::MessageList:
        case FieldKind::Int32Map:
        case FieldKind::Int64Map: return Length;
        default: return Varint;
    }
}

// The kinds that may come packed, many values within one length. Strings and messages each need a
// length of their own.
bool IsNumberList(FieldKind kind) {
    return kind == FieldKind::Int32List || kind == FieldKind::Int64List || kind == FieldKind::BoolList ||
           kind == FieldKind::FloatList;
}

// Nothing checks that a T lies at this address: the kind in the field list has to match the
// member.
template <class T>
T& As(void* at) {
    return *static_cast<T*>(at);
}
template <class T>
const T& As(const void* at) {
    return *static_cast<const T*>(at);
}

// Fields ascend by number and most messages number theirs without gaps: a field is never behind its number's place.
const Field* FindNumber(std::span<const Field> fields, uint32_t number) {
    // With the fields 1, 2, 5 the number 5 is found at once at index 2. The number 3 starts there
    // too, passes 5, meets 2 and ends, since all fields before it are smaller still.
    for (size_t i = std::min<size_t>(number, fields.size()); i-- > 0 && fields[i].number >= number;) {
        if (fields[i].number == number) return &fields[i];
    }
    return nullptr;
}

// Reads from bytes that it does not own, so they must outlive it. mAt only moves forward, and mEnd
// is the end of the innermost enclosed part. A false from any step goes up through all levels and
// ends the reading.
class Reader {
public:
    explicit Reader(std::string_view bytes)
        : mAt(reinterpret_cast<const uint8_t*>(bytes.data())), mEnd(mAt + bytes.size()) {}

    bool ReadMessage(Message& message, const MessageType& type) {
        while (mAt < mEnd) {
            uint32_t tag;
            if (!ReadTag(tag)) return false;
            // The field's offset counts from the Message base of the object, which gives the
            // address to fill. A number that the type does not list is skipped.
            const Field* field = FindNumber(type.fields, tag >> 3);
            if (!(field ? ReadField(*field, tag, reinterpret_cast<char*>(&message) + field->offset) : Skip(tag))) {
                return false;
            }
        }
        return true;
    }

private:
    // A list of numbers is taken in both forms, one value for each tag or packed, and the values
    // are appended either way. A field that comes with another unfitting wire type is passed over
    // like an unknown one.
    bool ReadField(const Field& field, uint32_t tag, void* at) {
        auto wire = WireType(tag & 7);
        if (wire == WireTypeOf(field.kind)) return ReadValue(field, at);
        if (wire != Length || !IsNumberList(field.kind)) return Skip(tag);
        return Within([&] {
            while (mAt < mEnd) {
                if (!ReadValue(field, at)) return false;
            }
            return true;
        });
    }

    bool ReadValue(const Field& field, void* at) {
        uint64_t number;
        switch (field.kind) {
            case FieldKind::Int32:
            case FieldKind::UInt32: {
                if (!ReadVarint(number)) return false;
                // Keeps the low 32 bits, so a negative number that was widened to 64 bits for
                // writing comes back unchanged.
                auto value = uint32_t(number);
                std::memcpy(at, &value, sizeof value);  // whatever 32-bit type or enumeration it is
                return true;
            }
            // The comma sets the field only after a successful read and makes the whole expression
            // true; the cases below do the same.
            case FieldKind::Int64: return ReadVarint(number) && (As<int64_t>(at) = int64_t(number), true);
            case FieldKind::Bool: return ReadVarint(number) && (As<bool>(at) = number != 0, true);
            case FieldKind::Float: return ReadFixed(As<float>(at));
            case FieldKind::Double: return ReadFixed(As<double>(at));
            case FieldKind::String: return ReadString(As<std::string>(at));
            case FieldKind::Message: return ReadNested(*field.sub, at);
            case FieldKind::Int32List:
                return ReadVarint(number) && (As<std::vector<int32_t>>(at).push_back(int32_t(number)), true);
            case FieldKind::Int64List:
                return ReadVarint(number) && (As<std::vector<int64_t>>(at).push_back(int64_t(number)), true);
            case FieldKind::BoolList:
                return ReadVarint(number) && (As<std::vector<bool>>(at).push_back(number != 0), true);
            case FieldKind::FloatList: {
                float value;
                return ReadFixed(value) && (As<std::vector<float>>(at).push_back(value), true);
            }
            case FieldKind::StringList: return ReadString(As<std::vector<std::string>>(at).emplace_back());
            case FieldKind::MessageList: return ReadNested(*field.sub, field.sub->Append(at));
            case FieldKind::Int32Map: return ReadEntry(As<OrderedMap<int32_t, int32_t>>(at));
            case FieldKind::Int64Map: return ReadEntry(As<OrderedMap<int32_t, int64_t>>(at));
        }
        return false;
    }

    // The same reader goes on inside the nested message, with mEnd drawn in, so its bytes need no
    // copy.
    bool ReadNested(const SubMessage& sub, void* holder) {
        Message& message = *sub.Open(holder);
        return Within([&] { return ReadMessage(message, sub.type); });
    }

    // An entry is a small message with the key as field 1 and the value as field 2, in either
    // order. One that is missing counts as 0, which is how WriteMap leaves zeros out. The map is
    // touched only when the whole entry could be read.
    template <class Value>
    bool ReadEntry(OrderedMap<int32_t, Value>& map) {
        uint64_t key = 0, value = 0;
        bool isRead = Within([&] {
            while (mAt < mEnd) {
                uint32_t tag;
                if (!ReadTag(tag)) return false;
                // The key's tag is 1 << 3 | 0 = 8 and the value's 2 << 3 | 0 = 16.
                if (!(tag == (1 << 3 | Varint) ? ReadVarint(key) : tag == (2 << 3 | Varint) ? ReadVarint(value) : Skip(tag)))
                    return false;
            }
            return true;
        });
        if (isRead) map[int32_t(key)] = Value(value);
        return isRead;
    }

    // Reads what a length in front encloses; nothing is read past it.
    template <class Read>
    bool Within(Read&& read) {
        uint64_t length;
        if (!ReadLength(length) || mDepth == kDeepest) return false;
        // ReadLength has made sure that the part ends within the current one, so mEnd can only
        // move inwards here. It is put back even after a failure. The readers passed in succeed
        // only when mAt has reached mEnd, so reading goes on right behind the part.
        const uint8_t* end = std::exchange(mEnd, mAt + length);
        mDepth++;
        bool isRead = read();
        mDepth--;
        mEnd = end;
        return isRead;
    }

    bool ReadTag(uint32_t& tag) {
        uint64_t value;
        if (!ReadVarint(value) || value > UINT32_MAX || value < 8) return false;  // field 0 does not exist
        tag = uint32_t(value);
        return true;
    }

    // The short way for numbers below 128, which are one byte. All others, and the end of the
    // bytes, go to ReadLongVarint.
    bool ReadVarint(uint64_t& value) {
        if (mAt < mEnd && *mAt < 0x80) {
            value = *mAt++;
            return true;
        }
        return ReadLongVarint(value);
    }

    // Each byte holds seven bits, the lowest first, and its top bit says that another follows:
    // 0xAC 0x02 gives 44 + (2 << 7) = 300. The shifts 0 to 63 allow ten bytes. A number that goes
    // on after them, or is cut off by mEnd, fails.
    bool ReadLongVarint(uint64_t& value) {
        value = 0;
        for (int shift = 0; shift < 70 && mAt < mEnd; shift += 7) {
            uint8_t byte = *mAt++;
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) return true;
        }
        return false;
    }

    // Refuses a length that goes past the current end, so ReadString and Within may add it to mAt
    // without another check.
    bool ReadLength(uint64_t& length) { return ReadVarint(length) && length <= uint64_t(mEnd - mAt); }

    bool ReadString(std::string& text) {
        uint64_t length;
        if (!ReadLength(length)) return false;
        text.assign(reinterpret_cast<const char*>(mAt), length);
        mAt += length;
        return true;
    }

    template <class T>
    bool ReadFixed(T& value) {
        if (mEnd - mAt < ptrdiff_t(sizeof value)) return false;
        // Copied, not read through a pointer, since a value may start at any address.
        std::memcpy(&value, mAt, sizeof value);
        mAt += sizeof value;
        return true;
    }

    bool SkipBytes(uint64_t count) {
        // Compares with what is left instead of adding first, for a huge count could carry the
        // pointer out of range.
        if (count > uint64_t(mEnd - mAt)) return false;
        mAt += count;
        return true;
    }

    // Passes over the value of a field that the message does not have.
    bool Skip(uint32_t tag) {
        uint64_t number;
        switch (tag & 7) {
            case Varint: return ReadVarint(number);
            case Fixed64: return SkipBytes(8);
            case Length: return ReadLength(number) && SkipBytes(number);
            case GroupStart: return SkipGroup(tag >> 3);
            case Fixed32: return SkipBytes(4);
            // An end without its group, or one of the numbers 6 and 7, which WireType does not
            // have.
            default: return false;
        }
    }

    // Skips field after field up to the end tag, which must carry the group's own number. A group
    // inside comes back here through Skip, so the depth is counted, against the same limit as
    // nested messages.
    bool SkipGroup(uint32_t number) {
        if (mDepth == kDeepest) return false;
        mDepth++;
        uint32_t tag;
        bool isRead = ReadTag(tag);
        while (isRead && (tag & 7) != GroupEnd) isRead = Skip(tag) && ReadTag(tag);
        mDepth--;
        return isRead && tag >> 3 == number;
    }

    const uint8_t* mAt;
    const uint8_t* mEnd;
    int mDepth = 0;
};

// Writes from the end to the front: a length is known once what it encloses is written, so one pass is enough.
class Writer {
public:
    // What is written so far lies at the end of the buffer. The view holds only until the next
    // write, which may move the bytes, and no longer than the writer.
    std::string_view Bytes() const { return {mAt, size_t(mEnd - mAt)}; }

    void WriteMessage(const Message& message, const MessageType& type) {
        // From the last field to the first, so that the finished bytes have them in ascending
        // order. Lists and maps run backwards for the same reason.
        for (size_t i = type.fields.size(); i-- > 0;) {
            WriteField(type.fields[i], reinterpret_cast<const char*>(&message) + type.fields[i].offset);
        }
    }

private:
    void WriteField(const Field& field, const void* at) {
        switch (field.kind) {
            case FieldKind::Int32: {
                int32_t value;
                std::memcpy(&value, at, sizeof value);
                return WriteNumber(field, uint64_t(int64_t(value)));  // a negative one takes ten bytes
            }
            case FieldKind::UInt32: return WriteNumber(field, As<uint32_t>(at));
            case FieldKind::Int64: return WriteNumber(field, uint64_t(As<int64_t>(at)));
            case FieldKind::Bool: return WriteNumber(field, As<bool>(at));
            case FieldKind::Float: return WriteFixed(field, As<float>(at));
            case FieldKind::Double: return WriteFixed(field, As<double>(at));
            case FieldKind::String:
                if (!As<std::string>(at).empty()) WriteString(field, As<std::string>(at));
                return;
            case FieldKind::Message: return WriteNested(field, at);
            case FieldKind::Int32List: return WritePacked<int32_t>(field, at);
            case FieldKind::Int64List: return WritePacked<int64_t>(field, at);
            case FieldKind::BoolList: return WritePacked<bool>(field, at);
            case FieldKind::FloatList: return WritePacked<float>(field, at);
            case FieldKind::StringList: {
                auto& texts = As<std::vector<std::string>>(at);
                for (size_t i = texts.size(); i-- > 0;) WriteString(field, texts[i]);
                return;
            }
            case FieldKind::MessageList:
                for (size_t i = field.sub->Count(at); i-- > 0;) WriteNested(field, field.sub->Element(at, i));
                return;
            case FieldKind::Int32Map: return WriteMap<int32_t>(field, at);
            case FieldKind::Int64Map: return WriteMap<int64_t>(field, at);
        }
    }

    void WriteTag(const Field& field, WireType wire) { WriteVarint(uint32_t(field.number) << 3 | wire); }

    void WriteNumber(const Field& field, uint64_t value) {
        // A field at 0 is left out, as the reader's side starts from that default. Elements of a
        // packed list do not come through here, so their zeros stay.
        if (value == 0) return;
        WriteVarint(value);
        WriteTag(field, Varint);
    }

    template <class T>
    void WriteFixed(const Field& field, T value) {
        if (value == 0) return;
        WriteBytes(&value, sizeof value);
        WriteTag(field, sizeof value == 4 ? Fixed32 : Fixed64);
    }

    // Writes an empty text too: in a list it must keep its place. For a single field, WriteField
    // has already left it out.
    void WriteString(const Field& field, const std::string& text) {
        WriteBytes(text.data(), text.size());
        WriteVarint(text.size());
        WriteTag(field, Length);
    }

    void WriteNested(const Field& field, const void* holder) {
        const Message* message = field.sub->Get(holder);
        // Null means not set, and nothing is written. A message that is set but has only defaults
        // still gets its tag and a length of 0, so it arrives as present.
        if (!message) return;
        // A size and not a pointer, because Grow may move everything while the inner message is
        // written.
        size_t before = Bytes().size();
        WriteMessage(*message, field.sub->type);
        WriteEnclosed(field, before);
    }

    // Puts tag and length in front of what was written since.
    void WriteEnclosed(const Field& field, size_t before) {
        // If 10 bytes were there before and 15 are now, the length is 5. The tag comes last and so
        // stands in front.
        WriteVarint(Bytes().size() - before);
        WriteTag(field, Length);
    }

    template <class T>
    void WritePacked(const Field& field, const void* at) {
        auto& values = As<std::vector<T>>(at);
        if (values.empty()) return;
        size_t before = Bytes().size();
        for (size_t i = values.size(); i-- > 0;) {
            T value = values[i];
            if constexpr (std::is_floating_point_v<T>) {
                WriteBytes(&value, sizeof value);
            } else {
                // Widened with its sign, as a single number is, so -1 takes ten bytes here as
                // well.
                WriteVarint(uint64_t(int64_t(value)));
            }
        }
        WriteEnclosed(field, before);
    }

    // Writes each entry as a message of its own, the value before the key so that the key stands
    // first. A zero key or value is left out, but the entry itself never is: 0 with 0 becomes a
    // tag and a length of 0.
    template <class T>
    void WriteMap(const Field& field, const void* at) {
        auto& map = As<OrderedMap<int32_t, T>>(at);
        for (size_t i = map.size(); i-- > 0;) {
            auto& [key, value] = map.At(i);
            size_t before = Bytes().size();
            // Only the number of this makeshift field is used, to build the tag.
            WriteNumber({.number = 2}, uint64_t(int64_t(value)));
            WriteNumber({.number = 1}, uint64_t(int64_t(key)));
            WriteEnclosed(field, before);
        }
    }

    void WriteVarint(uint64_t value) {
        // Ten bytes are the most that 64 bits need at seven a byte, so this one check covers both
        // ways below.
        if (mAt - mStart < 10) Grow(10);
        if (value < 0x80) {
            *--mAt = char(value);
            return;
        }
        // Steps back by the whole size, then fills it forwards, the low bits first. 300 has 9
        // bits, so (9 + 6) / 7 = 2 bytes: 0xAC, the low seven bits with the top bit set, then 300
        // >> 7 = 2.
        mAt -= (std::bit_width(value) + 6) / 7;
        char* at = mAt;
        for (; value >= 0x80; value >>= 7) *at++ = char(value | 0x80);
        *at = char(value);
    }

    void WriteBytes(const void* bytes, size_t size) {
        if (size_t(mAt - mStart) < size) Grow(size);
        mAt -= size;
        std::memcpy(mAt, bytes, size);
    }

    // Moves to a larger buffer and puts the used bytes at its end, because the free room must be
    // in front. With 2000 bytes used and 100 missing, 2100 is rounded up to 4096 and doubled to
    // 8192.
    void Grow(size_t missing) {
        size_t used = Bytes().size(), room = std::bit_ceil(used + missing) * 2;
        auto larger = std::make_unique_for_overwrite<char[]>(room);
        char* end = larger.get() + room;
        // Must come before mLarge is replaced, which frees the old buffer that mAt may still point
        // into.
        std::memcpy(end - used, mAt, used);
        mLarge = std::move(larger);
        mStart = mLarge.get();
        mEnd = end;
        mAt = end - used;
    }

    char mSmall[2048];  // enough for nearly every request
    std::unique_ptr<char[]> mLarge;
    // These point into the writer itself until it grows, so a Writer has to stay where it was
    // made. mAt starts from mEnd and must be declared after it.
    char* mStart = mSmall;
    char* mEnd = mSmall + sizeof mSmall;
    char* mAt = mEnd;
};

}  // namespace

bool Message::MergeFrom(std::string_view bytes) { return Reader(bytes).ReadMessage(*this, GetType()); }

void Message::WriteTo(std::string& output) const {
    Writer writer;
    writer.WriteMessage(*this, GetType());
    output.append(writer.Bytes());
}

// Writes the whole message and throws the bytes away, so asking for the size costs about as much
// as writing.
size_t Message::CalculateSize() const {
    Writer writer;
    writer.WriteMessage(*this, GetType());
    return writer.Bytes().size();
}

}  // namespace Msg
