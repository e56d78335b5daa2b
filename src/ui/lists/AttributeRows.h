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
    std::optional<int64_t> max;     // the greatest value, for a range
    int64_t next = 0, nextMax = 0;  // the values after the next step; 0: unknown
    bool isRate = false;            // the value counts hundredths of a percent, whatever the type

    static AttributeRow Of(int type, int64_t value);  // a row for a single attribute
    std::string Name() const;
    std::string Value() const;
    std::string Next() const;  // empty when there is no next value
    std::string Gain() const;  // "+36": what the next step adds; empty when it adds nothing
    // Compares the value with another piece's: 1 is better, -1 worse; 0 is equal, or the other piece has none.
    int CompareWith(const std::vector<AttributeRow>& others) const;
};
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes);
std::vector<AttributeRow> AttributeRows(const std::vector<std::shared_ptr<Msg::EquipAttr>>& attributes);
// Makes rows with the values now and after the next step; attributes that only the next step adds have a row, too.
std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& now,
                                        const std::vector<std::pair<int, int64_t>>& next);

// Returns the name of a type by itself: "最大攻击" for the greatest attack, which rows call "攻击".
std::string AttributeName(int type);

}  // namespace VurHotfixRunTime
