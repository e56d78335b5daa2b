#pragma once
#include <google/protobuf/io/coded_stream.h>

#include "framework/Command.h"

// A message by hand: one number and one text, enough to see bytes travel.
struct Note final : Msg::Message {
    int32_t Number = 0;
    std::string Text;

    bool MergeFrom(google::protobuf::io::CodedInputStream& input) override {
        while (const uint32_t tag = input.ReadTag()) {
            uint32_t value;
            if (!input.ReadVarint32(&value)) return false;
            if (tag == 8)
                Number = static_cast<int32_t>(value);
            else if (tag != 18 || !input.ReadString(&Text, static_cast<int>(value)))
                return false;
        }
        return true;
    }
    void WriteTo(google::protobuf::io::CodedOutputStream& output) const override {
        if (Number) {
            output.WriteTag(8);
            output.WriteVarint32(static_cast<uint32_t>(Number));
        }
        if (!Text.empty()) {
            output.WriteTag(18);
            output.WriteVarint32(static_cast<uint32_t>(Text.size()));
            output.WriteString(Text);
        }
    }
    size_t CalculateSize() const override {
        using Out = google::protobuf::io::CodedOutputStream;
        const auto size = static_cast<uint32_t>(Text.size());
        return (Number ? 1 + Out::VarintSize32(static_cast<uint32_t>(Number)) : 0) +
               (size ? 1 + Out::VarintSize32(size) + size : 0);
    }
};

namespace VurHotfixRunTime {

// Modules that the game's own messages leave free.
struct C2L_WriteNote : CommandBase<Note> {};
struct L2C_WriteNote : CommandBase<Note> {};
struct L2C_NoteBattle : CommandBase<Note> {};

}  // namespace VurHotfixRunTime
