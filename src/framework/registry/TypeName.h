#pragma once
#include "engine/Log.h"

namespace VurHotfixFramework {

// A class's full name as scripts and the log write it: "VurHotfixRunTime.ProcedureLogin".
const std::string& FullName(const std::type_info& type);
// Returns a class's name without its namespaces.
std::string_view ShortName(const std::type_info& type);

// Runs a step with engine::RunGuarded under an object's class name, which is looked up only when the step fails.
template <class F>
void RunGuarded(const std::type_info& type, F&& step) {
    try {
        step();
    } catch (...) {
        engine::RunGuarded(ShortName(type), [] { throw; });
    }
}

int NextTypeNumber();

// Returns a small number that no other type has, fixed for the run. Safe from any thread.
template <class T>
int TypeNumber() {
    static const int number = NextTypeNumber();
    return number;
}

}  // namespace VurHotfixFramework
