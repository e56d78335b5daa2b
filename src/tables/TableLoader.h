#pragma once
#include "tables/TableManager.h"

// All tables of the game together.
class TableLoader {
public:
    // Loads every table once, when the game starts. A file that fails is logged and leaves its table empty.
    static void LoadAll();

    // In loading order: by name, ignoring case.
    static const std::vector<QX_Table::Table*>& Tables();
    static QX_Table::Table* Find(std::string_view name);

    // A static object of this kind runs its action each time the tables were loaded: for values that are copied out.
    struct WhenLoaded {
        explicit WhenLoaded(std::function<void()> action);
    };
};
