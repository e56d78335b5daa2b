#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/TipsHelper.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// What a monster is: opened by TipsHelper::ShowMonsterTips.
class TipsMonsterWnd final : public WindowBase {
public:
    TipsMonsterWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "Tips_MonsterWnd"; }
    void InitData(OpenBuildingType type) { mBuildingType = type; }
    void SetTips(int monsterID, int level);
    void SetTipsPos(engine::Node* aimsObj);

protected:
    void AfterInit() override;

private:
    OpenBuildingType mBuildingType = OpenBuildingType::Bag;
    engine::RectTransform *mBg = nullptr, *mAdaptor = nullptr, *mTipsObj = nullptr;
    engine::Image* mMonsterIcon = nullptr;
    engine::Text *mMonsterName = nullptr, *mMonsterLevel = nullptr, *mMonsterHp = nullptr, *mDesc = nullptr;
};

}  // namespace VurHotfixRunTime
