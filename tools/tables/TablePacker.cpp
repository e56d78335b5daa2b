/*
 * Packs tables from JSON into binary files: version, length of the text pool, the pool, number of
 * rows, then the rows in ascending order of their keys. PackFolder calls Pack for each known
 * table, and Pack has PackRows send the rows through a RowPacker. The table itself calls the
 * packer's columns, so its order of columns shapes the bytes. All rows of a file share one
 * StringPool, which has to be complete before it is written ahead of them. Errors gain the column,
 * the row and the file's name as they climb.
 */
#include "tools/tables/TablePacker.h"

#include <cmath>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "tables/ColumnVisitor.h"
#include "tables/TableLoader.h"

using nlohmann::json;
using VurBaseFramework::Bytes;
using VurBaseFramework::FileHelper;

namespace {

constexpr size_t kHeader = 8;  // version and pool length

// Writes four bytes, the lowest first: 0x01020304 becomes 04 03 02 01.
void WriteFixed(Bytes& bytes, uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<uint8_t>(value >> shift));
}

// Writes seven bits at a time, the lowest first, with the top bit set while more follow: 300
// becomes AC 02. Negative numbers arrive as large unsigned ones and take five bytes.
void WriteVariant(Bytes& bytes, uint32_t value) {
    for (; value > 0x7F; value >>= 7) bytes.push_back(static_cast<uint8_t>(value | 0x80));
    bytes.push_back(static_cast<uint8_t>(value));
}

// The texts of a file, each once; columns hold their offsets from the start of the file.
class StringPool {
public:
    uint32_t Offset(const std::string& text) {
        // The pool follows the header directly, so its first text has offset 8; if that is "ab",
        // it takes three bytes with its closing zero and the next text starts at 11.
        const auto [entry, added] = mOffsets.try_emplace(text, static_cast<uint32_t>(kHeader + mBytes.size()));
        if (added) mBytes.insert(mBytes.end(), text.c_str(), text.c_str() + text.size() + 1);
        return entry->second;
    }
    const Bytes& Content() const { return mBytes; }

private:
    Bytes mBytes;
    std::unordered_map<std::string, uint32_t> mOffsets;
};

// Fills the columns of one row from JSON and writes them as it goes.
class RowPacker final : public QX_Table::ColumnVisitor {
public:
    RowPacker(StringPool& pool, const json& row) : mPool(pool) {
        if (!row.is_object()) throw std::runtime_error("a row is an object");
        mRecords.push_back({&row});
    }

    // The row's own record is never closed by EndRecord, so its names are checked here, once all
    // columns have been visited.
    void Finish() { CheckNames(); }
    Bytes Take() { return std::move(mBytes); }

    void Column(std::string_view name, int32_t& value) override {
        // A column that the JSON leaves out keeps the value the table passed in, and it is written
        // all the same, so each column has its place in the row.
        if (const json* given = Enter(name)) value = Whole(*given);
        WriteVariant(mBytes, static_cast<uint32_t>(value));
        Leave();
    }
    void Column(std::string_view name, float& value) override {
        if (const json* given = Enter(name)) value = Real(*given);
        WriteFixed(mBytes, std::bit_cast<uint32_t>(value));
        Leave();
    }
    void Column(std::string_view name, std::string& value) override {
        if (const json* given = Enter(name)) value = Text(*given);
        WriteFixed(mBytes, mPool.Offset(value));
        Leave();
    }
    void Column(std::string_view name, std::vector<int32_t>& values) override {
        // Elements go straight to the bytes and values stays untouched; a missing list is written
        // with length 0.
        WriteList(name, [this](const json& element) { WriteVariant(mBytes, static_cast<uint32_t>(Whole(element))); });
    }
    void Column(std::string_view name, std::vector<std::string>& values) override {
        WriteList(name, [this](const json& element) { WriteFixed(mBytes, mPool.Offset(Text(element))); });
    }

protected:
    void BeginRecord(std::string_view name) override { mRecords.push_back({Enter(name)}); }
    void EndRecord() override {
        // The check needs the record and its path, so it comes before both are taken off.
        CheckNames();
        mRecords.pop_back();
        Leave();
    }
    size_t BeginList(std::string_view name, size_t) override {
        mLists.push_back(List(Enter(name)));
        const size_t size = mLists.back() ? mLists.back()->size() : 0;
        WriteVariant(mBytes, static_cast<uint32_t>(size));
        // The size from the JSON goes back to the caller; a missing list reports 0, so
        // BeginElement has a list to point into whenever an index is valid.
        return size;
    }
    void BeginElement(size_t index) override {
        // Puts down a step of the path and a record, both of which EndRecord takes off again.
        mPath.push_back("[" + std::to_string(index) + "]");
        mRecords.push_back({&(*mLists.back())[index]});
    }
    void EndList() override {
        mLists.pop_back();
        Leave();
    }

private:
    struct Record {
        const json* given;  // null: everything at its default
        std::vector<std::string_view> names{};
    };

    // Finds the JSON value for a column of the present record; Leave ends the column.
    const json* Enter(std::string_view name) {
        mPath.push_back((mPath.empty() ? "" : ".") + std::string(name));
        auto& [given, names] = mRecords.back();
        names.push_back(name);
        if (!given) return nullptr;
        if (given->is_object()) {
            const auto found = given->find(name);
            return found == given->end() ? nullptr : &*found;
        }
        // A record with a single column may be given as the bare value, without an object around
        // it. A second column shows that this short form doesn't fit; its step is removed first so
        // that the error names the record.
        if (names.size() > 1) {
            mPath.pop_back();
            Fail("a record of several columns is an object");
        }
        return given;
    }
    void Leave() { mPath.pop_back(); }

    // Finds names in the JSON that no column has asked for, such as misspelt ones, which would
    // otherwise silently leave a column at its default.
    void CheckNames() {
        const auto& [given, names] = mRecords.back();
        if (!given || !given->is_object()) return;
        for (const auto& [name, value] : given->items())
            if (std::ranges::find(names, name) == names.end()) {
                mPath.push_back((mPath.empty() ? "" : ".") + name);
                Fail("there is no such column");
            }
    }

    template <class Write>
    void WriteList(std::string_view name, Write write) {
        const json* list = List(Enter(name));
        WriteVariant(mBytes, list ? static_cast<uint32_t>(list->size()) : 0);
        for (size_t i = 0; list && i < list->size(); ++i) {
            mPath.push_back("[" + std::to_string(i) + "]");
            write((*list)[i]);
            Leave();
        }
        Leave();
    }

    const json* List(const json* given) {
        if (given && !given->is_array()) Fail(given->dump() + " is no list");
        return given;
    }
    // Numbers with a decimal point are refused even when they are whole: 3 passes, 3.0 does not.
    int32_t Whole(const json& given) {
        constexpr auto limits = std::numeric_limits<int32_t>();
        const bool fits = given.is_number_unsigned()  ? given.get<uint64_t>() <= uint64_t{limits.max()}
                          : given.is_number_integer() ? given.get<int64_t>() >= limits.min()
                                                      : false;
        if (!fits) Fail(given.dump() + " is no whole number of 32 bits");
        return given.get<int32_t>();
    }
    float Real(const json& given) {
        if (!given.is_number() || !std::isfinite(given.get<float>())) Fail(given.dump() + " is no number");
        return given.get<float>();
    }
    std::string Text(const json& given) {
        if (!given.is_string()) Fail(given.dump() + " is no text");
        auto text = given.get<std::string>();
        // Texts in the pool end at a zero byte, so one inside would cut off the rest.
        if (text.find('\0') != std::string::npos) Fail("a text ends at its first zero character");
        return text;
    }

    [[noreturn]] void Fail(const std::string& reason) {
        std::string path;
        // Steps carry their own dots and brackets: "Rewards", "[2]" and ".Id" join to
        // Rewards[2].Id.
        for (const std::string& step : mPath) path += step;
        throw std::runtime_error("column " + path + ": " + reason);
    }

    StringPool& mPool;
    Bytes mBytes;
    std::vector<Record> mRecords;
    std::vector<const json*> mLists;
    std::vector<std::string> mPath;
};

struct PackedRow {
    int64_t key;
    size_t number;  // the row's place in the JSON, from 1
    Bytes bytes;
};

// Returns a monster's row, or its rows for all levels when it is like one above it: {"MonsterId": 3019, "like": 3001,
// "Hp": 1.15}. The numbers of such a row are factors.
std::vector<json> LevelsOf(const json& rows, size_t index) {
    const json& row = rows[index];
    if (!row.contains("like")) return {row};
    std::vector<json> levels;
    // Looking only at rows above makes the recursion end. A row found there may itself be like
    // another, in which case its factors have already been applied and these multiply its results.
    for (size_t above = 0; above < index; ++above)
        if (rows[above].value("MonsterId", json()) == row["like"])
            std::ranges::move(LevelsOf(rows, above), std::back_inserter(levels));
    if (levels.empty()) throw std::runtime_error("column like: no such monster stands above");
    for (json& level : levels)
        for (const auto& [name, value] : row.items()) {
            if (name == "like") continue;
            // The new id, and values that are not numbers, replace what was inherited.
            if (name == "MonsterId" || !value.is_number())
                level[name] = value;
            else if (name == "Level" || !level.contains(name))
                throw std::runtime_error("column " + name + ": there is nothing to multiply");
            else
                level[name] = std::lround(level[name].get<double>() * value.get<double>());
        }
    return levels;
}

std::vector<PackedRow> PackRows(const QX_Table::Table& table, const json& rows, StringPool& pool) {
    if (!rows.is_array()) throw std::runtime_error("the file holds no list of rows");
    std::vector<PackedRow> packed;
    packed.reserve(rows.size());
    for (size_t index = 0; index < rows.size(); ++index) {
        const size_t number = index + 1;
        try {
            for (const json& row : LevelsOf(rows, index)) {
                RowPacker packer(pool, row);
                const int64_t key = table.VisitNewRow(packer);
                packer.Finish();
                packed.push_back({key, number, packer.Take()});
            }
        } catch (const std::runtime_error& error) {
            throw std::runtime_error("row " + std::to_string(number) + ", " + error.what());
        }
    }
    return packed;
}

}  // namespace

Bytes TablePacker::Pack(const QX_Table::Table& table, const std::string& text) {
    StringPool pool;
    std::vector<PackedRow> rows;
    try {
        rows = PackRows(table, json::parse(text), pool);
        // Sorting brings equal keys together, so comparing neighbours is enough. Being stable, it
        // keeps them in the order of the JSON, and the message names the later row first.
        std::ranges::stable_sort(rows, {}, &PackedRow::key);
        const auto same = std::ranges::adjacent_find(rows, {}, &PackedRow::key);
        if (same != rows.end())
            throw std::runtime_error("row " + std::to_string(same[1].number) + ", key columns: the same key as row " +
                                     std::to_string(same[0].number));
    } catch (const std::exception& error) {
        throw std::runtime_error(std::string(table.Info().name) + ".json: " + error.what());
    }

    Bytes file;
    WriteFixed(file, table.Info().version);
    WriteFixed(file, static_cast<uint32_t>(pool.Content().size()));
    file.insert(file.end(), pool.Content().begin(), pool.Content().end());
    WriteVariant(file, static_cast<uint32_t>(rows.size()));
    for (const PackedRow& row : rows) file.insert(file.end(), row.bytes.begin(), row.bytes.end());
    return file;
}

std::vector<std::string> TablePacker::PackFolder(const std::string& in, const std::string& out) {
    namespace fs = std::filesystem;
    std::vector<std::string> errors;
    std::error_code failed;
    for (const auto& entry : fs::directory_iterator(in, failed))
        if (entry.path().extension() == ".json" && !TableLoader::Find(entry.path().stem().string()))
            errors.push_back(entry.path().filename().string() + ": there is no such table");
    // A folder that can't be opened ends the work here, before anything is written.
    if (failed) return {in + ": " + failed.message()};

    fs::create_directories(out, failed);
    for (const QX_Table::Table* table : TableLoader::Tables()) {
        const fs::path source = fs::path(in) / (std::string(table->Info().name) + ".json");
        try {
            // A table without a JSON file is still written, with no rows.
            std::string rows = "[]";
            if (fs::exists(source)) {
                const Bytes bytes = FileHelper::ReadFile(source.string());
                rows.assign(bytes.begin(), bytes.end());
            }
            const fs::path packed = fs::path(out) / table->FileName();
            FileHelper::WriteFile(packed.string(), Pack(*table, rows));
            using enum fs::perms;
            fs::permissions(packed, owner_read | owner_write | group_read | others_read);  // readable for all users
        } catch (const std::runtime_error& error) {
            errors.push_back(error.what());
        }
    }
    return errors;
}
