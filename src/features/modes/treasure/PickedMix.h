#pragma once
#include "rules/Mixing.h"
#include "ui/items/Picks.h"

namespace VurHotfixRunTime::Mixing {

struct Mix {
    const TreasureMixBase* recipe = nullptr;
    int count = 0;  // how often the recipe can be made; 0: the picked items make nothing
};
Mix Of(const std::vector<Picks::Pick>& picked);

}  // namespace VurHotfixRunTime::Mixing
