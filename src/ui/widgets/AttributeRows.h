#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Attributes as windows list them, in their order. The least and the greatest attack share one row, "120-180".
struct AttributeRow {
    int type = 0;
    int64_t value = 0, max = 0;  // max: of a range, else 0
    std::string Text() const;
};
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes);

}  // namespace VurHotfixRunTime
