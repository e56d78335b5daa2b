// Sample values for the shared windows, to look at them with ./play --window.
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/rewards/ItemDetailsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/tips/SampleTouch.h"
#include "ui/tips/TipsMonsterWnd.h"
#include "ui/tips/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

namespace {

const std::vector<RewardBase::ItemData>& Reward(int id) {
    return RewardBaseManager::instance().Find(id)->CommonItems.data;
}

const SampleWindow<ItemDetailsWnd> sDetails{[] { Game::WindowsMgr().ShowWindow<ItemDetailsWnd>(Reward(1002)); }};
const SampleWindow<RewardItemWnd> sRewards{[] {
    auto items = Reward(1002);
    for (const int id : {201001, 111021, 135150, 132001, 120001, 106001}) items.push_back({{}, id, 3});
    RewardItemWnd::ShowRewards(items);
}};
const SampleWindow<Tips_ModelWnd> sModel{[] {
    constexpr int kFollowerCard = 120011;
    Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(ItemBaseManager::instance().Find(kFollowerCard));
}};
const SampleWindow<TipsMonsterWnd> sMonster{
    [] { TipsHelper::ShowMonsterTips(SampleTouch(), 3001, 12, OpenBuildingType::Role); }};

}  // namespace

}  // namespace VurHotfixRunTime
