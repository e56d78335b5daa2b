#include "tables/TableLoader.h"

#include <atomic>
#include <thread>

#include "framework/StartStep.h"

namespace {

const VurHotfixRunTime::StartStep sTables{VurHotfixRunTime::StartStage::Tables,
                                          [](engine::Node*) { TableLoader::LoadAll(); }};

bool Before(std::string_view a, std::string_view b) {
    return std::ranges::lexicographical_compare(a, b, {}, ::tolower, ::tolower);
}

}  // namespace

const std::vector<QX_Table::Table*>& TableLoader::Tables() {
    static const auto sorted = [] {
        auto tables = QX_Table::Table::Registered();
        std::ranges::sort(tables, Before, [](const QX_Table::Table* table) { return table->Info().name; });
        return tables;
    }();
    return sorted;
}

QX_Table::Table* TableLoader::Find(std::string_view name) {
    for (QX_Table::Table* table : Tables())
        if (table->Info().name == name) return table;
    return nullptr;
}

// Tables know nothing of each other: as many at once as there are cores for it.
void TableLoader::LoadAll() {
    const auto& tables = Tables();
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t index = next++; index < tables.size(); index = next++) tables[index]->Load();
    };
    std::vector<std::jthread> others;
    for (int count = 0; count < 3; ++count) others.emplace_back(work);
    work();
}
