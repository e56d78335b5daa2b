#include "tables/TableLoader.h"

#include "engine/Background.h"
#include "framework/StartStep.h"
#include "startup/LoadAhead.h"

namespace {

bool isLoaded = false;

// Loads the tables on another thread: nobody reads one before the game has begun.
engine::Task<> LoadInBackground() {
    const auto loading = engine::Background::Run<bool>([] {
        TableLoader::LoadAll();
        return true;
    });
    isLoaded = co_await loading;
}

const VurBaseFramework::LoadAhead sAhead{LoadInBackground};
const VurHotfixRunTime::StartStep sTables{VurHotfixRunTime::StartStage::Tables, [](engine::Node*) {
                                              if (!isLoaded) TableLoader::LoadAll();
                                          }};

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
}
