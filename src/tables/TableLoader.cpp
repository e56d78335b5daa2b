#include "tables/TableLoader.h"

namespace {

// Actions register before main runs: the list exists from its first use.
std::vector<std::function<void()>>& Actions() {
    static std::vector<std::function<void()>> actions;
    return actions;
}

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

void TableLoader::LoadAll() {
    for (QX_Table::Table* table : Tables()) table->Load();
    for (const auto& action : Actions()) action();
}

TableLoader::WhenLoaded::WhenLoaded(std::function<void()> action) { Actions().push_back(std::move(action)); }
