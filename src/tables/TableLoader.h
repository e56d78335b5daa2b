#pragma once
#include "tables/TableManager.h"

// Loads all tables of the game.
class TableLoader {
public:
    // Loads every table, once, when the game starts. A file that fails is logged and leaves its table empty. Code that
    // copies values out of tables does so in a later step of the same stage:
    //
    //     static const StartStep sParameters{StartStage::Tables, [](engine::Node*) { ... }, 1};
    static void LoadAll();

    // Returns all tables in loading order: by name, ignoring case.
    static const std::vector<QX_Table::Table*>& Tables();
    static QX_Table::Table* Find(std::string_view name);
};
