#include "tables/TableManager.h"

#include "startup/bundles/FileHelper.h"
#include "startup/log/Logger.h"
#include "tables/Reader.h"

using VurBaseFramework::EBytesFileType;
using VurBaseFramework::FileHelper;

namespace QX_Table {
namespace {

// Reads one text column and passes over all others.
class TextColumn final : public QX_Table::ColumnVisitor {
public:
    explicit TextColumn(std::string_view name) : mName(name) {}
    std::optional<std::string> mText;

    void Column(std::string_view name, std::string& value) override {
        if (mDepth == 0 && name == mName) mText = value;
    }
    void Column(std::string_view, int32_t&) override {}
    void Column(std::string_view, float&) override {}
    void Column(std::string_view, std::vector<int32_t>&) override {}
    void Column(std::string_view, std::vector<std::string>&) override {}

protected:
    void BeginRecord(std::string_view) override { ++mDepth; }
    void BeginElement(size_t) override { ++mDepth; }
    void EndRecord() override { --mDepth; }

private:
    std::string_view mName;
    int mDepth = 0;
};

}  // namespace

int TableUtility::BinarySearch(std::span<const int64_t> keys, int64_t key) {
    if (keys.empty()) return -1;
    const int64_t* first = keys.data();
    // Halves the range without a branch: a processor would guess a branch wrong half of the time.
    for (size_t left = keys.size(); left > 1;) {
        const size_t half = left / 2;
        first += first[half] <= key ? half : 0;
        left -= half;
    }
    return *first == key ? static_cast<int>(first - keys.data()) : -1;
}

std::vector<Table*>& Table::Registered() {
    static std::vector<Table*> tables;
    return tables;
}

Table::Table(const TableInfo& info) : mInfo(info) { Registered().push_back(this); }

bool Table::Load() {
    const auto bytes = FileHelper::LoadBytesFile(FileName(), EBytesFileType::Table);
    if (!bytes) Logger::LogErrorFormat("{0}: cannot read the file", FileName());
    return bytes && Load(*bytes);
}

bool Table::Load(std::span<const uint8_t> bytes) {
    try {
        Reader reader(bytes);
        if (reader.ReadUInt32_() != mInfo.version) {
            Logger::LogErrorFormat("配置表版本不一致 name = {0}", FileName());
            return false;
        }
        reader.Skip(reader.ReadUInt32_());
        Clear();
        for (uint32_t left = reader.ReadUInt32Variant(); left > 0; --left) AddRow(reader);
        return true;
    } catch (const std::runtime_error& error) {
        Logger::LogErrorFormat("{0}: {1}", FileName(), error.what());
        return false;
    }
}

bool Table::VisitRow(int64_t key, ColumnVisitor& visitor) const {
    const int index = TableUtility::BinarySearch(mKeys, key);
    if (index >= 0) VisitRowAt(index, visitor);
    return index >= 0;
}

void Table::ReportMissing(std::initializer_list<int32_t> key) const {
    std::string numbers;
    for (const int32_t number : key) numbers += (numbers.empty() ? "" : ", ") + std::to_string(number);
    Logger::LogErrorFormat("{0} has no row {1}", mInfo.name, numbers);
}

std::optional<std::string> Table::Text(int64_t key, std::string_view column) const {
    TextColumn text(column);
    VisitRow(key, text);
    return text.mText;
}

}  // namespace QX_Table
