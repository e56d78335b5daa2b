#include "element/core/AssetVariables.h"

namespace ElementFramework {

namespace {
const auto sAsset = Describe<AssetObjectVar, objectVar>()
                        .Field("bundlename", &AssetObjectVar::bundlename)
                        .Field("assetname", &AssetObjectVar::assetname);
const auto sGameObject = Describe<GameObjectVar, AssetObjectVar>();
const auto sText = Describe<TextAssetVar, AssetObjectVar>();
const auto sMaterial = Describe<AssetMaterialVar, AssetObjectVar>();
const auto sScreen = Describe<FairyAssetVar, AssetObjectVar>().Field("Component", &FairyAssetVar::Component);
}  // namespace

void AssetObjectVar::Dispose() {
    if (const auto release = std::exchange(DisposeEvent, nullptr)) release();
    mValue = {};
}

// ---- Handlers of clicks on a screen's buttons

FairyAssetVar::Button& FairyAssetVar::Listen(const std::string& path) {
    if (RegisterEvent) RegisterEvent(path);
    return BtnEvents[path];
}

Hook FairyAssetVar::OnClick(const std::string& path, Handler handler) {
    const auto kept = std::make_shared<Handler>(std::move(handler));
    Listen(path).main = kept;
    return Hook(kept);
}

void FairyAssetVar::HookEvent(const std::string& path, Handler guard) {
    Button& button = Listen(path);
    if (!button.guard) button.guard = std::move(guard);
}

std::vector<std::string> FairyAssetVar::ButtonPaths() const {
    std::vector<std::string> paths;
    for (const auto& [path, button] : BtnEvents) paths.push_back(path);
    return paths;
}

// Calls a button's guard, then its handler. Copies both first: they may remove themselves while they run.
void FairyAssetVar::Click(const std::string& path) {
    const auto found = BtnEvents.find(path);
    if (found == BtnEvents.end()) return;
    const auto [main, guard] = found->second;
    if (guard && guard() < 1) return;
    if (const auto handler = main.lock()) (*handler)();
}

}  // namespace ElementFramework
