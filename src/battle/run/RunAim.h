#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Puts a dungeon run's aim into words: "击败敌人(2/3)"; the title may name the floor of a realm.
struct RunAim {
    std::string title, text;

    static std::optional<RunAim> Now();  // no value before the server has told the aim
};

}  // namespace VurHotfixRunTime
