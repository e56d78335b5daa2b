#include "ui/shared/OpenWindow.h"

#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

void GiveValues(WindowBase& window, const std::vector<Value>& values) {
    const TypeDescriptor* type = Registry::Find(typeid(window));
    if (const auto* initData = type ? type->FindOperation("InitData", values.size()) : nullptr)
        initData->call(dynamic_cast<void*>(&window), values);
    else if (!values.empty())
        Logger::LogWarningFormat("{0} takes no {1} values", ShortName(typeid(window)), values.size());
}

WindowBase* OpenWindow(std::string_view name, const std::vector<Value>& values) {
    WindowBase* window = Game::WindowsMgr().CreateWindowByName(name);
    if (!window) return nullptr;
    GiveValues(*window, values);
    return Game::WindowsMgr().ShowWindowByName(name);
}

}  // namespace VurHotfixRunTime
