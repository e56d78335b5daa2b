#pragma once
#include "standard.h"

namespace QX_Table {

// Base of every row and of the records inside rows.
struct Binary {};

// Takes the first name off a list like "id, name, quality".
inline std::string_view NextName(std::string_view& names) {
    const size_t end = std::min(names.find(','), names.size());
    const std::string_view name = names.substr(0, end);
    names.remove_prefix(std::min(end + 2, names.size()));
    return name;
}

template <class Visitor, class... Column>
void VisitColumns(std::string_view names, Visitor& visitor, Column&... columns) {
    (visitor.Column(NextName(names), columns), ...);
}

}  // namespace QX_Table

// Lists the columns of a row or record in file order, for all code that visits them: the reader, the packer, look-ups
// by name. The function is a template, so that files that only include a row class don't compile it.
#define TABLE_COLUMNS(...)                                          \
    template <class Visitor>                                        \
    void Columns(Visitor& visitor) {                                \
        QX_Table::VisitColumns(#__VA_ARGS__, visitor, __VA_ARGS__); \
    }
