#pragma once
#include "tables/ColumnVisitor.h"

namespace QX_Table {

// Reads the bytes of a table file one by one. Throws std::runtime_error where the data ends early or a text lies
// outside the file.
class Reader final : public ColumnVisitor {
public:
    explicit Reader(std::span<const uint8_t> file) : mFile(file) {}

    void Skip(size_t bytes) { Take(bytes); }
    uint32_t ReadUInt32_();        // four bytes
    uint32_t ReadUInt32Variant();  // seven bits a byte, lowest first
    int32_t ReadInt32() { return static_cast<int32_t>(ReadUInt32Variant()); }
    float ReadFloat();
    std::string ReadString();  // reads a text's offset in the file, and returns the text

    void Column(std::string_view, int32_t& value) override { value = ReadInt32(); }
    void Column(std::string_view, float& value) override { value = ReadFloat(); }
    void Column(std::string_view, std::string& value) override { value = ReadString(); }
    void Column(std::string_view, std::vector<int32_t>& values) override;
    void Column(std::string_view, std::vector<std::string>& values) override;

protected:
    size_t BeginList(std::string_view, size_t) override { return ReadUInt32Variant(); }

private:
    std::span<const uint8_t> Take(size_t bytes);

    std::span<const uint8_t> mFile;
    size_t mPosition = 0;
};

}  // namespace QX_Table
