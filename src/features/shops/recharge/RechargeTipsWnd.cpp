#include "features/shops/recharge/RechargeTipsWnd.h"

#include "protocol/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RechargeTipsWnd, WindowBase>();
static const SampleWindow<RechargeTipsWnd> sSample{[] {
    std::vector<std::shared_ptr<Msg::ItemData>> received;
    for (const int id : {101002, 101001, 113001}) {
        received.push_back(std::make_shared<Msg::ItemData>());
        received.back()->Item = std::make_shared<Msg::Item>();
        received.back()->Item->ItemId = id;
        received.back()->Count = 60;
    }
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

void RechargeTipsWnd::BeforeClose() {
    mPages.Clear();
    mReceived.clear();
}

}  // namespace VurHotfixRunTime
