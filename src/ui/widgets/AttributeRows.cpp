/*
 * Turns pairs of attribute type and value into rows, and gives each row its words. AttributeRows
 * joins the two attack types into one range; Name and Value then look up the text and the way of
 * writing in the table of kinds, unless the row is such a range.
 */
#include "ui/widgets/AttributeRows.h"

#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

// The first two are attribute types, the third is the text id for their joined row.
constexpr int kMixAttack = 2, kMaxAttack = 3, kAttackName = 346;

struct Kind {
    int name = 0;            // the text's id
    bool isPercent = false;  // the value counts hundredths of a percent
};
const std::map<int, Kind> kKinds{
    {0, {52}},        {kMixAttack, {54}}, {kMaxAttack, {55}}, {4, {53}},         {5, {56, true}},  {6, {57}},
    {7, {58}},        {8, {59}},          {9, {60, true}},    {10, {61}},        {11, {62, true}}, {12, {63, true}},
    {13, {67, true}}, {14, {64, true}},   {15, {65, true}},   {16, {66, true}},  {17, {68, true}}, {18, {69, true}},
    {20, {70}},       {21, {796, true}},  {25, {795, true}},  {27, {943, true}}, {28, {944}},      {29, {945, true}},
    {30, {946}},      {31, {947}},        {32, {948}},        {33, {949}},       {34, {950}},      {35, {951}},
};

// A type outside the table gets text id 0 and a plain number.
Kind KindOf(int type) {
    const auto found = kKinds.find(type);
    return found == kKinds.end() ? Kind{} : found->second;
}

}  // namespace

std::string AttributeRow::Name() const {
    return CommonHelper::GetTranslate(max ? kAttackName : KindOf(type).name);
}

std::string AttributeRow::Value() const {
    if (max) return engine::Format("{0}-{1}", value, *max);
    // Integer division leaves whole percents: 500 and 550 both give "5%".
    return KindOf(type).isPercent ? engine::Format("{0}%", value / 100) : std::to_string(value);
}

std::vector<AttributeRow> AttributeRows(const std::vector<std::pair<int, int64_t>>& attributes) {
    std::vector<AttributeRow> rows;
    for (const auto& [type, value] : attributes) {
        // Other types look for -1, which is in no kind of the table, and so find no partner.
        const int other = type == kMixAttack ? kMaxAttack : type == kMaxAttack ? kMixAttack : -1;
        // The pairs {3, 180}, {4, 30}, {2, 120} give 120-180 and then 30: the joined row keeps the
        // place of whichever attack came first, and always has the type kMixAttack.
        const auto partner =
            std::find_if(rows.begin(), rows.end(), [other](const AttributeRow& row) { return row.type == other; });
        // A row that already has its max is complete, so a further attack value starts a new row.
        if (partner == rows.end() || partner->max) {
            rows.push_back({type, value, std::nullopt});
            continue;
        }
        *partner = {kMixAttack, type == kMixAttack ? value : partner->value,
                    type == kMaxAttack ? value : partner->value};
    }
    return rows;
}

}  // namespace VurHotfixRunTime
