/*
 * Looks up one sprite through the resource manager and logs both names when there is none; the
 * caller still gets the null and must handle it.
 */
#include "ui/pictures/AtlasHelper.h"

#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

engine::Sprite* AtlasHelper::GetSprite(const std::string& atlasName, const std::string& spriteName) {
    auto* sprite = Game::ResourcesMgr().FindAssetByType<engine::Sprite>(EABType::Atlas, atlasName, spriteName);
    if (!sprite) Logger::LogErrorFormat("图集 {0} 未加载 / 图集没有图片 {1}", atlasName, spriteName);
    return sprite;
}

}  // namespace VurHotfixRunTime
