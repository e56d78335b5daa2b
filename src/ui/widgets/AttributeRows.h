#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Attributes of items and pets as windows list them: "攻击 120-180", "暴击 5%". The least and the greatest attack share
// one row; everything else keeps its order.
//
//   mRows.Fill(AttributeRows(attributes), [](engine::Node* row, const AttributeRow& one, int) { ... });
struct AttributeRow {
    int type = 0;
    int64_t value = 0;
    std::optional<int64_t> max;  // of a range

    std::string Name() const;
    std::string Value() const;
};
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes);

}  // namespace VurHotfixRunTime
