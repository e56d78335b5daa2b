// What the shared windows are shown with when they are looked at.
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/ItemDetailsWnd.h"
#include "ui/shared/RewardItemWnd.h"
#include "ui/shared/TipsMonsterWnd.h"
#include "ui/shared/Tips_ModelWnd.h"

namespace VurHotfixRunTime {

namespace {

template <class T>
struct Sample {
    explicit Sample(void (*open)()) {
        AddSampleWindow(typeid(T), [open]() -> WindowBase* {
            open();
            return Game::WindowsMgr().FindWindow<T>();
        });
    }
};

const std::vector<RewardBase::ItemData>& Reward(int id) {
    return RewardBaseManager::instance().Find(id)->CommonItems.data;
}

const Sample<ItemDetailsWnd> sDetails{[] { Game::WindowsMgr().ShowWindow<ItemDetailsWnd>(Reward(1002)); }};
const Sample<RewardItemWnd> sRewards{[] {
    auto items = Reward(1002);
    for (const int id : {201001, 111021, 135150, 132001, 120001, 106001}) items.push_back({{}, id, 3});
    RewardItemWnd::ShowRewards(items);
}};
const Sample<Tips_ModelWnd> sModel{[] {
    constexpr int kFollowerCard = 120011;
    Game::WindowsMgr().ShowWindow<Tips_ModelWnd>(ItemBaseManager::instance().Find(kFollowerCard));
}};
const Sample<TipsMonsterWnd> sMonster{[] {
    engine::Node* touched = engine::Node::Create("touched", Game::WindowsMgr().WindowsRoot());
    touched->Add<engine::RectTransform>()->SetAnchoredPosition({-300, 120});
    TipsHelper::ShowMonsterTips(touched, 3001, 12, OpenBuildingType::Role);
}};

}  // namespace

}  // namespace VurHotfixRunTime
