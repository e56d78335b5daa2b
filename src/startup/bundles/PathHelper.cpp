#include "startup/bundles/PathHelper.h"

#include <filesystem>

#include "engine/system/Application.h"
#include "startup/GameSetup.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/log/Logger.h"

namespace VurBaseFramework {

void PathHelper::Initalize() {
    msPersistentPath = engine::Application::PersistentDataPath() + "/" + engine::Application::ProductName();
    smNoPublicAssetBundlePath.clear();
    if (GameSetup::instance().IsPublish) return;
    const std::string& platform = engine::Application::Platform();
    const bool phone = platform == "IOS" || platform == "Android";
    smNoPublicAssetBundlePath =
        engine::Format("{0}/{1}/StreamingAssets", RunTimeResPath(), phone ? platform : std::string("PC"));
}

std::string PathHelper::RunTimeResPath() {
    return std::filesystem::path(AppStreamAssetsPath()).replace_filename(RUN_TIME_RES_PATH);
}

const std::string& PathHelper::AppStreamAssetsPath() { return engine::Application::StreamingAssetsPath(); }

std::string PathHelper::GetBytesFileFoldNameByType(EBytesFileType kind) {
    switch (kind) {
        case EBytesFileType::Table: return "table";
        case EBytesFileType::BTSkillData: return "skill";
        case EBytesFileType::Code: return "code";
    }
    return {};
}

std::string PathHelper::BundleName2ResPath(const std::string& bundleName) {
    if (!GameSetup::instance().IsPublish) return smNoPublicAssetBundlePath + "/" + bundleName;
    const ResourcesSystem::ResInfo found = ResourcesSystem::FindResInfo(bundleName);
    switch (found.ResPos) {
        case ResourcesSystem::EResPos::Persistent: return AppHotfixResPath() + "/" + found.FileHashStr();
        case ResourcesSystem::EResPos::StreamAsset: return AppStreamAssetsPath() + "/" + found.FileHashStr();
        case ResourcesSystem::EResPos::Resource: break;
    }
    Logger::LogErrorFormat("资源定位错误. assetBundle不可能出现在resources位置. name = {0}", bundleName);
    return AppHotfixResPath();
}

}  // namespace VurBaseFramework
