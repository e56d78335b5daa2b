#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// What the dungeon run asks for, in words: "击败敌人(2/3)", and above it the floor of a realm.
struct RunAim {
    std::string title, text;

    static std::optional<RunAim> Now();  // none before the server has told it
};

}  // namespace VurHotfixRunTime
