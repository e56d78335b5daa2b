#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/UIGridTool.h"

struct BattleBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// Shows what waits in a battle, beside the list of battles: monsters, rewards, supplies. From here the player sets out,
// or clears at once a battle that he has passed before.
class BattleInfoWnd final : public WindowBase {
public:
    void InitData(int battleId);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    engine::Task<> BattleInfo();
    void ShowTexts(const BattleBase& battle);
    void ShowMonsters(const BattleBase& battle);
    void ShowItems(const BattleBase& battle);
    static void OnFight(int battleId);
    static void AskToSweep(int battleId);

    const ::BattleBase* mBattleBase = nullptr;
    UIGridTool mMonsters;
    ItemBoxes mRewardItemBoxs, mSupplyItemBoxs;
    WndPlayEffectComponent* mEffects = nullptr;
    engine::TaskScope mShowing;
};

}  // namespace VurHotfixRunTime
