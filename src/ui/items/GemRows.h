#pragma once
#include "ui/lists/AttributeRows.h"

namespace Msg {
struct GemAttr;
}

namespace VurHotfixRunTime {

// What a gem adds: the attributes of its kind and level, then those it was found with. Empty for an unknown gem.
std::vector<AttributeRow> GemRows(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled = {});
// "攻击 +12-18  暴击 +2%", or with each in a line of its own.
std::string GemText(int gemId, const std::vector<std::shared_ptr<Msg::GemAttr>>& rolled,
                    std::string_view between = "  ");

}  // namespace VurHotfixRunTime
