#include "features/modes/tower/TowerController.h"
#include "protocol/DailyTower.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows what the chest of a tower's layer holds, with the button that takes it.
class ChestRewardWnd final : public WindowBase {
public:
    ChestRewardWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int layer) { mLayer = layer; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    int mLayer = 0;
    ItemBoxes mRewards;
};

static const auto sType = Describe<ChestRewardWnd, WindowBase>();
static const SampleWindow<ChestRewardWnd> sSample{5};

void ChestRewardWnd::AfterInit() {
    mRewards = ItemBoxes(Find("Content"));
    RegisterEventClick("Button_Cloese", [this] { Close(); });
    RegisterEventClick("Button_Mid", [this] {
        Game::Get<TowerController>().ReqDailyTowerBox(mLayer);
        Close();
    });
}

void ChestRewardWnd::AfterShow() {
    constexpr int kAfterLayer = 758, kTaken = 759;
    const auto& tower = Game::Get<TowerController>();
    const bool isClosed = tower.BoxSate(mLayer), isReached = mLayer <= tower.Info().HisLayer;
    SetActive("Button_Mid", isClosed && isReached);
    SetActive("Text_Content", !isClosed || !isReached);
    SetText("Text_Content", isClosed ? CommonHelper::Format(kAfterLayer, mLayer) : CommonHelper::GetTranslate(kTaken));
    const auto* layer = DailyTowerBaseManager::instance().FindOrLog(mLayer);
    const auto* reward = layer ? RewardBaseManager::instance().FindOrLog(layer->chestReward) : nullptr;
    mRewards.Show(reward ? reward->CommonItems.data : std::vector<RewardBase::ItemData>());
}

}  // namespace VurHotfixRunTime
