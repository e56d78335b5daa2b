#include "ui/shared/OpenWindow.h"

#include "startup/Logger.h"
#include "ui/framework/PlayerAsks.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

WindowBase* OpenWindow(std::string_view name, const std::vector<Value>& values) {
    WindowBase* window = Game::WindowsMgr().CreateWindowByName(name);
    if (!window) {
        PlayerAsks::Miss(std::string(name) + "::Show");
        return nullptr;
    }
    const TypeDescriptor* type = Registry::Find(typeid(*window));
    if (const auto* initData = type ? type->FindOperation("InitData", values.size()) : nullptr)
        initData->call(dynamic_cast<void*>(window), values);
    else if (!values.empty())
        Logger::LogWarningFormat("{0} takes no {1} values", name, values.size());
    return Game::WindowsMgr().ShowWindowByName(name);
}

}  // namespace VurHotfixRunTime
