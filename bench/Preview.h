#pragma once
#include <cstdlib>
#include <filesystem>

#include "engine/system/Application.h"
#include "framework/objects/GameModule.h"
#include "ui/framework/WindowPreview.h"

// Starts the client on sample data, with the bundles that the build packed.
inline void StartPreview() {
    const auto build = std::filesystem::canonical("/proc/self/exe").parent_path();
    engine::Application::SetScreenSize(1280, 720);
    engine::Application::SetFolders(build / "run/data", build / "StreamingAssets", build / "run/cache");
    VurHotfixRunTime::WindowPreview::Start();
    std::atexit(VurHotfixFramework::GameModuleManager::Shutdown);
}
