#pragma once
#include "engine/Log.h"

namespace VurHotfixFramework {

// A class's full name as scripts and the log write it: "VurHotfixRunTime.ProcedureLogin".
const std::string& FullName(const std::type_info& type);
// The same without its namespaces.
std::string_view ShortName(const std::type_info& type);

// engine::Guarded for what belongs to an object; its name is looked up only when something fails.
template <class F>
void Guarded(const std::type_info& type, F&& step) {
    try {
        step();
    } catch (...) {
        engine::Guarded(ShortName(type), [] { throw; });
    }
}

int NextTypeNumber();

// A small number of its own for every type, fixed for the run. Safe from any thread.
template <class T>
int TypeNumber() {
    static const int number = NextTypeNumber();
    return number;
}

}  // namespace VurHotfixFramework
