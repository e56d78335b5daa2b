#pragma once
#include "startup/bundles/FileHelper.h"
#include "tables/TableManager.h"

// Makes table files from JSON: one array of row objects a table, columns by their names, columns left out at their
// defaults. A record that has a single column may stand as that column's value. Everything that does not fit is a
// std::runtime_error that names file, row and column.
class TablePacker {
public:
    static VurBaseFramework::Bytes Pack(const QX_Table::Table& table, const std::string& json);

    // Packs every table of the game from IN/NAME.json to OUT/NAME.tbl; one without JSON becomes an empty table.
    // Goes on after a file that fails and returns what was wrong with each.
    static std::vector<std::string> PackFolder(const std::string& in, const std::string& out);
};
