#include <benchmark/benchmark.h>

#include <numeric>

#include "startup/bundles/FileHelper.h"
#include "tables/ColumnVisitor.h"
#include "tables/TableLoader.h"
#include "tables/catalogue/Items.h"

using VurBaseFramework::Bytes;

namespace {

// Writes a table file of numbered rows: whole numbers count up, texts are of a usual length, lists hold two elements.
class FileWriter final : public QX_Table::ColumnVisitor {
public:
    Bytes Write(const QX_Table::Table& table, uint32_t rows) {
        static constexpr std::string_view text = "玄铁重剑，剑锋无刃";
        Fixed(table.Info().version);
        Fixed(text.size() + 1);
        mBytes.insert(mBytes.end(), text.begin(), text.end());
        mBytes.push_back(0);
        Variant(rows);
        for (mNumber = 0; mNumber < rows; ++mNumber) table.VisitNewRow(*this);
        return std::move(mBytes);
    }

    void Column(std::string_view, int32_t&) override { Variant(mNumber); }
    void Column(std::string_view, float&) override { Fixed(0); }
    void Column(std::string_view, std::string&) override { Fixed(8); }
    void Column(std::string_view, std::vector<int32_t>&) override {
        for (const uint32_t value : {2U, mNumber, mNumber}) Variant(value);
    }
    void Column(std::string_view, std::vector<std::string>&) override {
        Variant(2);
        Fixed(8);
        Fixed(8);
    }

protected:
    size_t BeginList(std::string_view, size_t) override {
        Variant(2);
        return 2;
    }

private:
    void Fixed(uint32_t value) {
        for (int shift = 0; shift < 32; shift += 8) mBytes.push_back(static_cast<uint8_t>(value >> shift));
    }
    void Variant(uint32_t value) {
        for (; value > 0x7F; value >>= 7) mBytes.push_back(static_cast<uint8_t>(value | 0x80));
        mBytes.push_back(static_cast<uint8_t>(value));
    }

    Bytes mBytes;
    uint32_t mNumber = 0;
};

// Loads all tables as the game's start does: 200,000 rows together, 500 ms at most.
void LoadAllTables(benchmark::State& state) {
    std::vector<Bytes> files;
    const auto& tables = TableLoader::Tables();
    for (const QX_Table::Table* table : tables)
        files.push_back(FileWriter().Write(*table, static_cast<uint32_t>(200'000 / tables.size() + 1)));
    for (auto _ : state)
        for (size_t i = 0; i < tables.size(); ++i)
            if (!tables[i]->Load(files[i])) state.SkipWithError("a table does not load");
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

constexpr int kRows = 20'000;

// Returns numbers of rows in an order that never comes again: an order that repeats is soon known to the processor,
// which then guesses every step of a search.
class AnyRow {
public:
    int operator()() {
        mState = mState * 6364136223846793005u + 1442695040888963407u;
        return static_cast<int>((mState >> 33) % kRows);
    }

private:
    uint64_t mState = 1;
};

// Looks up one of 20,000 rows: no slower than the library's search of the bare keys, which LowerBound measures.
void FindItem(benchmark::State& state) {
    auto& items = ItemBaseManager::instance();
    items.Load(FileWriter().Write(items, kRows));
    AnyRow row;
    for (auto _ : state) benchmark::DoNotOptimize(items.Find(row()));
}
BENCHMARK(FindItem);

void LowerBound(benchmark::State& state) {
    std::vector<int64_t> keys(kRows);
    std::iota(keys.begin(), keys.end(), 0);
    AnyRow row;
    for (auto _ : state) benchmark::DoNotOptimize(std::ranges::lower_bound(keys, row()));
}
BENCHMARK(LowerBound);

}  // namespace
