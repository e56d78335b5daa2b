/*
 * Fills the currency bar in one of two layouts, beside the hub or in a building, and keeps the
 * stamina countdown running. InitData picks the layout and has to come before the window is shown,
 * because AfterShow reads mCurrency. AfterInit wires the touches, AfterShow fills the texts, and
 * OwnedEvent fills them again later. Refresh writes both layouts, whichever is visible, while
 * UpdateOneSecond rewrites just the countdown.
 */
#include "features/hub/MainWnd_Money.h"

#include "clock/HeartBeatController.h"
#include "engine/ui/Canvas.h"
#include "features/character/CharacterDataController.h"
#include "features/hub/GoldTipsWnd.h"
#include "features/hub/HubPanel.h"
#include "features/inventory/BagController.h"
#include "protocol/CreateRoleCommands.h"
#include "rules/KnownItem.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd_Money, WindowBase>();

void MainWnd_Money::AfterInit() {
    mMain = Find("Main");
    mBuilding = Find("Building");
    mTimeText = Find<engine::Text>("TimeText", mMain);
    // The same names occur below both bars, so the search starts at the given bar. The handler
    // keeps the node it found, because the tip is shown for that node.
    const auto showTips = [this](engine::Node* bar, const char* name, int item) {
        engine::Node* touched = Find(name, bar);
        RegisterEventClick(touched, [this, touched, item] { mTips.Show(touched, item); });
    };
    showTips(mMain, "TongBi", KnownItem::Copper);
    showTips(mMain, "Tili", KnownItem::Stamina);
    showTips(mBuilding, "TongBi", KnownItem::Copper);
    showTips(mBuilding, "JingjiBi", KnownItem::Prestige);
    showTips(mBuilding, "BiwuBi", KnownItem::DuelCoin);
    showTips(mBuilding, "YizongBi", KnownItem::Honor);
    showTips(mBuilding, "BangpaiBi", KnownItem::Contribution);
    showTips(mBuilding, "morquelvast", KnownItem::KeepsakeTicket);
    // Ingots open a window of their own at the touched spot, so this handler needs the pointer
    // event as well.
    for (engine::Node* bar : {mMain, mBuilding}) {
        engine::Node* touched = Find("YuanBao", bar);
        RegisterEventClick(touched, [this, touched](engine::PointerEvent& event) { ShowGoldTips(touched, event); });
    }
    RegisterEventClick(Find("Skip1", mMain), [] { OpenWindow("RechargeWnd"); });
    RegisterEventClick(Find("Skip2", mMain), [] { OpenWindow("MallWnd"); });
    mTimerString = CommonHelper::GetTranslate(497, "{0}:{1}");
}

void MainWnd_Money::AfterShow() {
    SetActive(mMain, mCurrency == Currency::Main);
    SetActive(mBuilding, mCurrency == Currency::Building);
    ReSortOrder();
    Refresh();
    Listen<OwnedEvent>(&MainWnd_Money::Refresh);
}

void MainWnd_Money::ReSortOrder() {
    // In a building this does nothing, so the window's order stays as it is.
    if (mCurrency == Currency::Main) LieOnHub(*this);
}

void MainWnd_Money::Refresh() {
    const auto& character = Game::Get<CharacterDataController>();
    // Without a character nothing is written and the old texts stay. Money can be missing on its
    // own; a default GameMoney then takes its place.
    if (!character.CharacterData()) return;
    const Msg::GameMoney none;
    const Msg::GameMoney& money = character.GameMoney() ? *character.GameMoney() : none;
    const std::string copper = CopperText(money.CopperVal), gold = std::to_string(character.Gold());
    SetText("TongBiText", copper, mMain);
    SetText("YuanBaoText", gold, mMain);

    const auto show = [this](const char* name, const std::string& text) {
        SetText(std::string(name) + "/TongBiText", text, mBuilding);
    };
    show("TongBi", copper);
    SetText("YuanBao/YuanBaoText", gold, mBuilding);
    show("JingjiBi", std::to_string(money.PrestigeVal));
    show("BiwuBi", std::to_string(money.ArmyTick));
    show("BangpaiBi", std::to_string(money.ContributionVal));
    show("YizongBi", std::to_string(money.HonorPoint));
    show("morquelvast", std::to_string(Game::Get<BagController>().GetArticleNum(KnownItem::KeepsakeTicket)));

    const int stamina = character.CharacterData()->VP;
    SetText("TiliText", engine::Format("{0}/{1}", stamina, character.MostStamina()), mMain);
    SetActive(mTimeText, stamina < character.MostStamina());
    // Writes the countdown right away instead of leaving it stale until the next tick.
    UpdateOneSecond(0);
}

// English shortens every amount. Elsewhere, up to 99,999,999 is written in full, and more is
// counted in hundreds of millions with three decimals: 123,456,789 puts 1.235 into text 30037.
std::string MainWnd_Money::CopperText(int copper) {
    constexpr int kMostInFull = 99'999'999;
    if (CommonHelper::unitOfNumType == CommonHelper::UnitOfNumType::English)
        return CommonHelper::GetUnitOfNum(static_cast<float>(copper));
    if (copper <= kMostInFull) return std::to_string(copper);
    return CommonHelper::Format(30037, engine::Format("{0:f3}", copper * 1e-8));
}

void MainWnd_Money::UpdateOneSecond(float) {
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    if (!character) return;
    // The times are in milliseconds. With 125,900 left, this gives 125 seconds, shown as "02" and
    // "05"; a time already past gives zeros. Minutes are not split into hours, so two hours show
    // as 120 minutes.
    const int64_t left = std::max<int64_t>(character->NextVpUpdateTime - HeartBeatController::MSecond(), 0) / 1000;
    mTimeText->SetText(
        engine::Format(mTimerString, engine::Format("{0:00}", left / 60), engine::Format("{0:00}", left % 60)));
}

void MainWnd_Money::ShowGoldTips(engine::Node* touched, const engine::PointerEvent& event) {
    // A touch that has no place in the world opens nothing.
    if (const auto place = engine::Canvas::ScreenToWorld(touched, event.position, event.camera))
        Game::WindowsMgr().ShowWindow<GoldTipsWnd>(*place);
}

}  // namespace VurHotfixRunTime
