#pragma once
#include "framework/messages/Message.h"
#include "startup/basics/Dictionary.h"

// The Protocol Buffers wire format, for the kinds of fields that the messages use. Only the generated sources need
// this.
namespace Msg {

enum WireType : uint32_t { Varint, Fixed64, Length, GroupStart, GroupEnd, Fixed32 };

template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;

// Reads values from bytes, one after the other. Every operation returns false when the bytes are broken, and none reads
// past the end of the enclosing message.
class Reader {
public:
    explicit Reader(std::string_view bytes)
        : mAt(reinterpret_cast<const uint8_t*>(bytes.data())), mEnd(mAt + bytes.size()) {}

    template <class M>
    bool ReadFields(M& message) {
        while (mAt < mEnd) {
            uint32_t tag;
            if (!ReadTag(tag) || !message.MergeField(tag, *this)) return false;
        }
        return true;
    }

    template <Number T>
    bool Read(T& value) {
        if constexpr (std::is_floating_point_v<T>) return ReadFixed(&value, sizeof value);
        uint64_t number;
        if (!ReadVarint(number)) return false;
        value = static_cast<T>(number);
        return true;
    }
    bool Read(std::string& text);
    // Reads a time in milliseconds. Servers send the largest number for "never", so the time is limited: adding to a
    // time, or counting its seconds, cannot overflow.
    bool ReadTime(int64_t& time) {
        constexpr int64_t kLast = 3'786'912'000'000;  // the year 2090: less than 2^31 seconds from now
        if (!Read(time)) return false;
        time = std::clamp<int64_t>(time, -1, kLast);
        return true;
    }
    // Reads how many places a bag or a road has; at most 2000, because the client makes and shows each of them.
    bool ReadPlaces(int32_t& count) {
        if (!Read(count)) return false;
        count = std::clamp(count, 0, 2000);
        return true;
    }
    template <class M>
    bool Read(std::shared_ptr<M>& message) {
        if (!message) message = std::make_shared_for_overwrite<M>();  // does not zero the fields first
        return ReadInner([&] { return ReadFields(*message); });
    }
    // Reads one more element of the list.
    template <class T>
    bool Read(std::vector<T>& list) {
        if (list.capacity() == 0) list.reserve(4);
        if constexpr (!Number<T>) return Read(list.emplace_back());
        T value{};
        bool isRead = Read(value);
        if (isRead) list.push_back(value);
        return isRead;
    }
    template <class T>
    bool ReadPacked(std::vector<T>& list) {
        return ReadInner([&] {
            while (mAt < mEnd) {
                if (!Read(list)) return false;
            }
            return true;
        });
    }
    template <class Key, class Value>
    bool Read(Dictionary<Key, Value>& map) {
        Entry<Key, Value> entry;
        if (!ReadInner([&] { return ReadFields(entry); })) return false;
        map[entry.key] = entry.value;
        return true;
    }

    // Passes over the value of a field that the message does not have.
    bool Skip(uint32_t tag);

private:
    template <class Key, class Value>
    struct Entry {
        Key key{};
        Value value{};
        bool MergeField(uint32_t tag, Reader& in) {
            return tag == (1 << 3 | Varint) ? in.Read(key) : tag == (2 << 3 | Varint) ? in.Read(value) : in.Skip(tag);
        }
    };

    static constexpr int kDeepest = 64;  // messages within messages; deeper ones are refused

    template <class Inner>
    bool ReadInner(Inner&& read) {
        uint64_t length;
        if (!ReadLength(length) || mDepth == kDeepest) return false;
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
    bool ReadVarint(uint64_t& value) {
        if (mAt < mEnd && *mAt < 0x80) {
            value = *mAt++;
            return true;
        }
        return ReadLongVarint(value);
    }
    bool ReadLongVarint(uint64_t& value);
    bool ReadLength(uint64_t& length) { return ReadVarint(length) && length <= uint64_t(mEnd - mAt); }
    bool ReadFixed(void* value, size_t size);
    bool SkipBytes(uint64_t count);
    bool SkipGroup(uint32_t number);

    const uint8_t* mAt;
    const uint8_t* mEnd;
    int mDepth = 0;
};

// Writes from the end to the front: the length of a message is known once it is written, so one pass is enough.
// Values at their defaults are left out.
class Writer {
public:
    std::string_view Bytes() const { return {mAt, Size()}; }

    template <Number T>
    void Write(uint32_t tag, T value) {
        if (value == T{}) return;
        WriteValue(value);
        WriteVarint(tag);
    }
    void Write(uint32_t tag, const std::string& text) {
        if (!text.empty()) WriteElement(tag, text);
    }
    template <class M>
    void Write(uint32_t tag, const std::shared_ptr<M>& message) {
        if (message) WriteElement(tag, message);
    }
    template <class T>
    void Write(uint32_t tag, const std::vector<T>& list) {
        for (size_t i = list.size(); i-- > 0;) WriteElement(tag, list[i]);
    }
    template <Number T>
    void Write(uint32_t tag, const std::vector<T>& list) {
        if (list.empty()) return;
        size_t before = Size();
        for (size_t i = list.size(); i-- > 0;) WriteValue<T>(list[i]);
        Enclose(tag, before);
    }
    template <class Key, class Value>
    void Write(uint32_t tag, const Dictionary<Key, Value>& map) {
        for (auto entry = map.end(); entry != map.begin();) {
            --entry;
            size_t before = Size();
            Write(2 << 3 | Varint, entry->second);
            Write(1 << 3 | Varint, entry->first);
            Enclose(tag, before);
        }
    }

private:
    size_t Size() const { return size_t(mEnd - mAt); }

    template <class M>
    void WriteElement(uint32_t tag, const std::shared_ptr<M>& message) {
        size_t before = Size();
        if (message) message->WriteFields(*this);
        Enclose(tag, before);
    }
    void WriteElement(uint32_t tag, const std::string& text);

    // Writes tag and length in front of everything written since `before`.
    void Enclose(uint32_t tag, size_t before) {
        WriteVarint(Size() - before);
        WriteVarint(tag);
    }

    template <Number T>
    void WriteValue(T value) {
        if constexpr (std::is_floating_point_v<T>) {
            WriteBytes(&value, sizeof value);
        } else {
            WriteVarint(uint64_t(int64_t(value)));  // a negative value takes ten bytes
        }
    }
    void WriteVarint(uint64_t value) {
        if (value < 0x80 && mAt > mStart) {
            *--mAt = char(value);
        } else {
            WriteLongVarint(value);
        }
    }
    void WriteLongVarint(uint64_t value);
    void WriteBytes(const void* bytes, size_t size);
    void Grow(size_t missing);

    char mSmall[2048];  // enough for nearly every request
    std::unique_ptr<char[]> mLarge;
    char* mStart = mSmall;
    char* mEnd = mSmall + sizeof mSmall;
    char* mAt = mEnd;
};

}  // namespace Msg
