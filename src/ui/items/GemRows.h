#pragma once
#include "ui/lists/AttributeRows.h"

namespace Msg {
struct GemAttr;
}

namespace VurHotfixRunTime {

// Lists what a gem adds: the attributes of its kind and level, then those rolled for it. Empty for an unknown gem.
std::vector<AttributeRow> GemRows(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled = {});
// Returns "攻击 +12-18  暴击 +2%"; `between` separates the attributes, for instance by a new line.
std::string GemText(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled,
                    std::string_view between = "  ");

}  // namespace VurHotfixRunTime
