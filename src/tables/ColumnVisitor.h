#pragma once
#include "tables/Binary.h"

namespace QX_Table {

// Walks the columns of a row in file order. Whoever reads, writes or looks at rows without knowing their class derives
// from it. A visitor may change what it is shown, as the reader does.
class ColumnVisitor {
public:
    virtual ~ColumnVisitor() = default;

    virtual void Column(std::string_view name, int32_t& value) = 0;
    virtual void Column(std::string_view name, float& value) = 0;
    virtual void Column(std::string_view name, std::string& value) = 0;
    virtual void Column(std::string_view name, std::vector<int32_t>& values) = 0;
    virtual void Column(std::string_view name, std::vector<std::string>& values) = 0;

    template <std::derived_from<Binary> Record>
    void Column(std::string_view name, Record& record) {
        BeginRecord(name);
        record.Columns(*this);
        EndRecord();
    }

    template <std::derived_from<Binary> Record>
    void Column(std::string_view name, std::vector<Record>& records) {
        const size_t count = BeginList(name, records.size());
        for (size_t i = 0; i < count; ++i) {
            if (i == records.size()) records.emplace_back();
            BeginElement(i);
            records[i].Columns(*this);
            EndRecord();
        }
        EndList();
    }

protected:
    virtual void BeginRecord(std::string_view name) {}
    virtual void EndRecord() {}
    // Returns how many records to visit: a number above the present size adds new ones, one by one.
    virtual size_t BeginList(std::string_view name, size_t size) { return size; }
    virtual void BeginElement(size_t index) {}
    virtual void EndList() {}
};

}  // namespace QX_Table
