/*
 * Declares a tip that is filled after it is shown: first SetTips writes the texts, then SetTipsPos
 * fits the panel round them.
 */
#pragma once
#include "ui/tips/TipsBase.h"
#include "ui/tips/TipsHelper.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// The tip of a monster, opened by TipsHelper::ShowMonsterTips.
class TipsMonsterWnd final : public TipsBase {
public:
    const char* BundleName() const override { return "Tips_MonsterWnd"; }
    void InitData(OpenBuildingType type) { mBuildingType = type; }
    void SetTips(int monsterID, int level);
    // Called before SetTips, it would measure the old texts.
    void SetTipsPos(engine::Node* aimsObj) { PlaceBeside(aimsObj); }

protected:
    void AfterInit() override;

private:
    OpenBuildingType mBuildingType = OpenBuildingType::Bag;
    // These are null until AfterInit has found them, so SetTips must not run earlier.
    engine::Image* mMonsterIcon = nullptr;
    engine::Text *mMonsterName = nullptr, *mMonsterLevel = nullptr, *mMonsterHp = nullptr, *mDesc = nullptr;
};

}  // namespace VurHotfixRunTime
