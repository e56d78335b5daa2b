#pragma once
#include "tables/Binary.h"

// The game's data tables. Each has a row class and a manager, found in catalogue/ by theme:
//
//     const ItemBase* item = ItemBaseManager::instance().Find(101001);              // nullptr: no such row
//     if (const auto* skill = SkillBaseManager::instance().FindOrLog(id)) Show(*skill);   // nullptr is logged
//     const EquipBaseNew* sword = EquipBaseNewManager::instance().Find(id, quality);  // a key of two columns
//     for (const MapIconBase& icon : MapIconBaseManager::instance().Rows()) ...     // in file order; also Size, Get
//
// Rows never change and never move once the tables are loaded: keep the pointer.
namespace QX_Table {

class ColumnVisitor;

struct TableInfo {
    std::string_view name;  // the row class; with ".tbl" the file's name
    uint32_t version;       // a file of another version has other columns
    int keyColumns = 1;
};

template <class Row>
concept IKey = std::derived_from<Row, Binary> && requires(const Row& row) {
    { row.Key() } -> std::same_as<int64_t>;
    { Row::Info } -> std::convertible_to<TableInfo>;
};

struct TableUtility {
    static constexpr int64_t Combine(int64_t k1, int64_t k2, int bytes) {
        return static_cast<int64_t>(static_cast<uint64_t>(k2) + (static_cast<uint64_t>(k1) << ((bytes & 7) * 8)));
    }
    // Returns the position of a key among ascending keys, or -1.
    static int BinarySearch(std::span<const int64_t> keys, int64_t key);
};

// The part of a table that doesn't depend on its row class: code can use it with a table's name alone.
class Table {
public:
    // Returns every table. Tables register before main() runs, so the list is complete from its first use.
    static std::vector<Table*>& Registered();

    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const TableInfo& Info() const { return mInfo; }
    std::string FileName() const { return std::string(mInfo.name) + ".tbl"; }
    int Size() const { return static_cast<int>(mKeys.size()); }
    std::span<const int64_t> Keys() const { return mKeys; }

    // Both functions log any fault in the file and return false; the rows before the fault stay.
    bool Load();
    bool Load(std::span<const uint8_t> bytes);

    // Shows a row's columns to the visitor; returns false if no row has the key.
    bool VisitRow(int64_t key, ColumnVisitor& visitor) const;
    virtual void VisitRowAt(int index, ColumnVisitor& visitor) const = 0;
    // Lets the visitor fill the columns of a new row, and returns the row's key. The row itself is not kept.
    virtual int64_t VisitNewRow(ColumnVisitor& visitor) const = 0;
    // Returns a text column by its name; no value if the row or the column is missing, or holds no text.
    std::optional<std::string> Text(int64_t key, std::string_view column) const;

protected:
    explicit Table(const TableInfo& info);
    void ReportMissing(std::initializer_list<int32_t> key) const;
    ~Table() = default;
    virtual void Clear() = 0;
    virtual void AddRow(ColumnVisitor& reader) = 0;

    std::vector<int64_t> mKeys;  // the rows' keys, kept apart so that a search touches little memory

private:
    const TableInfo mInfo;
};

template <IKey Row>
class TableManager final : public Table {
public:
    static TableManager& instance() { return sInstance; }

    const std::vector<Row>& Rows() const { return mRows; }
    const Row* Get(int index) const { return index >= 0 && index < Size() ? &mRows[index] : nullptr; }

    const Row* Find(int32_t key) const requires(Row::Info.keyColumns == 1) { return FindInternal(key); }
    const Row* Find(int32_t k1, int32_t k2) const requires(Row::Info.keyColumns == 2) {
        return FindInternal(TableUtility::Combine(k1, k2, 4));
    }
    // Finds a row; logs an error if there is none.
    template <class... Key>
    const Row* FindOrLog(Key... key) const {
        const Row* row = Find(key...);
        if (!row) ReportMissing({static_cast<int32_t>(key)...});
        return row;
    }
    const Row* FindInternal(int64_t key) const { return Get(TableUtility::BinarySearch(mKeys, key)); }

    void VisitRowAt(int index, ColumnVisitor& visitor) const override;
    int64_t VisitNewRow(ColumnVisitor& visitor) const override;

private:
    TableManager() : Table(Row::Info) {}
    void Clear() override;
    void AddRow(ColumnVisitor& reader) override;

    static TableManager sInstance;  // defined in the catalogue's .cpp files, see TableDefinition.h
    std::vector<Row> mRows;
};

}  // namespace QX_Table
