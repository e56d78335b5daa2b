#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// A class's full name as scripts and the log write it: "VurHotfixRunTime.ProcedureLogin".
const std::string& FullName(const std::type_info& type);
// The same without its namespaces.
std::string_view ShortName(const std::type_info& type);

int NextTypeNumber();

// A small number of its own for every type, fixed for the run. Safe from any thread.
template <class T>
int TypeNumber() {
    static const int number = NextTypeNumber();
    return number;
}

}  // namespace VurHotfixFramework
