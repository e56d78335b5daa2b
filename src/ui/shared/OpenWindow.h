#pragma once
#include "framework/Game.h"
#include "framework/registry/Registry.h"

namespace VurHotfixRunTime {

class WindowBase;

// Shows a window of a higher folder or of another feature, which is known here only by its class's name. The values go
// to its InitData. The window needs nothing for this but its Describe line. For an unknown name, an error is logged and
// nothing opens.
//
//   OpenWindow("PackWnd", tab, unitId);
//
// Numbers and texts are converted as in a call; lists, messages and callbacks must have exactly InitData's types.
WindowBase* OpenWindow(std::string_view name, const std::vector<Value>& values);
template <class... A>
WindowBase* OpenWindow(std::string_view name, const A&... values) {
    return OpenWindow(name, std::vector<Value>{ToValue(values)...});
}
// Passes values to the InitData of a window that is known only by its name.
void GiveValues(WindowBase& window, const std::vector<Value>& values);

}  // namespace VurHotfixRunTime
