#pragma once
#include "standard.h"

namespace Msg {
struct EquipAttr;
}

namespace VurHotfixRunTime {

// Attributes of items and pets as windows list them: "攻击 120-180", "暴击 5%". The least and the greatest attack share
// one row, in the place of the second; one of them alone shows nothing. Everything else keeps its order.
//
//   mRows.Fill(AttributeRows(piece.BaseAttr), [this](engine::Node* row, const AttributeRow& one) { ... });
struct AttributeRow {
    int type = 0;
    int64_t value = 0;
    std::optional<int64_t> max;     // of a range
    int64_t next = 0, nextMax = 0;  // after the next step; 0: nothing is known of it
    bool isRate = false;            // hundredths of a percent, whatever the type

    static AttributeRow Of(int type, int64_t value);  // alone, in the way of its kind
    std::string Name() const;
    std::string Value() const;
    std::string Next() const;  // empty when there is none
    std::string Gain() const;  // "+36": what the next step adds; empty when it adds nothing
    // Beside another piece's: 1 is better, -1 worse; 0 also when that one has none.
    int Compared(const std::vector<AttributeRow>& others) const;
};
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes);
std::vector<AttributeRow> AttributeRows(const std::vector<std::shared_ptr<Msg::EquipAttr>>& attributes);
// Beside what they are after the next step; what only comes then has a row as well.
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& now,
                                        const std::vector<std::pair<int, int64_t>>& next);

}  // namespace VurHotfixRunTime
