#include "features/modes/searchmap/SerachMapTradeWnd.h"

#include "features/modes/searchmap/SearchMapController.h"
#include "protocol/SearchMap.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SerachMapTradeWnd, WindowBase>();

void SerachMapTradeWnd::InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id) {
    mData = std::move(a);
    Id = std::atoi(id.c_str());
}

void SerachMapTradeWnd::AfterInit() {
    mWanted.Use(Find("Item"));
    mRewards = ItemBoxes(Find("ItemContent"));
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Trade", [this] { Trade(); });
}

void SerachMapTradeWnd::AfterShow() {
    constexpr size_t kMost = 4;
    Listen<SearchMapTouchOptionEvent>(&SerachMapTradeWnd::OnAnswered);
    const auto* trade = AreaTradeBaseManager::instance().Find(Id);
    if (!trade) return;
    SetText("MissionDescText", trade->text);
    const ItemPair wanted = Wanted();
    mWanted.Show(wanted.id, wanted.count);
    auto rewards = ParsePairs(trade->Reward);
    rewards.resize(std::min(rewards.size(), kMost));
    mRewards.Show(rewards);
}

ItemPair SerachMapTradeWnd::Wanted() const {
    const auto* trade = AreaTradeBaseManager::instance().Find(Id);
    const auto wanted = ParsePairs(trade ? trade->Item : "");
    return wanted.empty() ? ItemPair() : wanted.front();
}

void SerachMapTradeWnd::Trade() {
    const ItemPair wanted = Wanted();
    if (mData && CheckAfford(wanted.id, wanted.count))
        mTrade.Press([this] { Game::Get<SearchMapController>().C2L_SearchMapTouchOption(mData->DataType, 0, 1); });
}

void SerachMapTradeWnd::OnAnswered(const SearchMapTouchOptionEvent& event) {
    if (mData && event.cmd->DataType == mData->DataType && event.cmd->RetCode == 0) Close();
}

}  // namespace VurHotfixRunTime
