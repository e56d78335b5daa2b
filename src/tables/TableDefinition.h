#pragma once
#include "tables/ColumnVisitor.h"
#include "tables/TableManager.h"

// Compiles tables. Only the catalogue's .cpp files include this. They name each of their tables in a line "template
// class QX_Table::TableManager<ItemBase>;": that also creates its manager and makes it known to TableLoader.
namespace QX_Table {

template <IKey Row>
TableManager<Row> TableManager<Row>::sInstance;

template <IKey Row>
void TableManager<Row>::VisitRowAt(int index, ColumnVisitor& visitor) const {
    Row row = mRows.at(index);  // a copy: visitors may change the columns
    row.Columns(visitor);
}

template <IKey Row>
int64_t TableManager<Row>::VisitNewRow(ColumnVisitor& visitor) const {
    Row row;
    row.Columns(visitor);
    return row.Key();
}

template <IKey Row>
void TableManager<Row>::Clear() {
    mKeys.clear();
    mRows.clear();
}

template <IKey Row>
void TableManager<Row>::AddRow(ColumnVisitor& reader) {
    Row row;
    row.Columns(reader);
    mKeys.push_back(row.Key());
    mRows.push_back(std::move(row));
}

}  // namespace QX_Table
