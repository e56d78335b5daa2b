#include "features/shops/recharge/RechargeTipsWnd.h"

#include "protocol/Items.h"
#include "ui/Window.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RechargeTipsWnd, WindowBase>();
static const SampleWindow<RechargeTipsWnd> sSample{[] {
    std::vector<std::shared_ptr<Msg::ItemData>> received;
    for (const int id : {101002, 101001, 113001}) received.push_back(SampleItem(id, 60));
    Game::WindowsMgr().ShowWindow<RechargeTipsWnd>(received);
}};

void RechargeTipsWnd::InitData(const std::vector<std::shared_ptr<Msg::ItemData>>& received) {
    if (!IsVisible() && !IsLoading()) mReceived.clear();
    for (const auto& one : received) mReceived.emplace_back(ItemData::Spawn())->Init(one);
}

void RechargeTipsWnd::AfterInit() {
    mPages.Use(gameObject());
    RegisterEventClick("RewardBtn", [this] { Close(); });
}

// Lists the goods. Without goods, shows only that the payment was received: an investment plan, for example, pays back
// later.
void RechargeTipsWnd::AfterShow() {
    SetActive("Thanks", !mReceived.empty());
    SetActive("NothingYet", mReceived.empty());
    mPages.Show(mReceived);
}

void RechargeTipsWnd::BeforeClose() {
    mPages.Clear();
    mReceived.clear();
}

}  // namespace VurHotfixRunTime
