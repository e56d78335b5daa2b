#pragma once
#include "framework/Game.h"
#include "framework/registry/Registry.h"

namespace VurHotfixRunTime {

class WindowBase;

// Shows a window of a room above or of another feature, which is known here only by its class's name. The values go to
// its InitData. Windows need nothing for it but their Describe line; one that does not exist is an error in the log,
// and nothing opens.
//
//   OpenWindow("PackWnd", tab, unitId);
//
// Numbers and texts fit as they do in a call; lists, messages and callbacks must have the very type that it takes.
WindowBase* OpenWindow(std::string_view name, const std::vector<Value>& values);
template <class... A>
WindowBase* OpenWindow(std::string_view name, const A&... values) {
    return OpenWindow(name, std::vector<Value>{ToValue(values)...});
}
// To the InitData of a page that is known only by its name.
void GiveValues(WindowBase& window, const std::vector<Value>& values);

}  // namespace VurHotfixRunTime
