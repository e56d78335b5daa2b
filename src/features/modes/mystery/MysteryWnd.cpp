#include "features/modes/mystery/MysteryWnd.h"

#include "features/dungeons/ChapterController.h"
#include "features/guide/GuideController.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<MysteryWnd, WindowBase>();
const auto sShop = Describe<MysteryWnd_Shop, WindowBase>();

enum Tab { Info, Shop, Rank };
const TabPage sInfo{"MysteryWnd_Info", "MysteryWnd", Info};
const TabPage sGoods{"MysteryWnd_Shop", "MysteryWnd", Shop};
const TabPage sRank{"MysteryWnd_Rank", "MysteryWnd", Rank};

}  // namespace

void MysteryWnd::InitData(int realm, int tab, std::function<void()> closed) {
    MysteryId = realm;
    TabWindowBase::InitData(tab);
    mClosed = std::move(closed);
}

void MysteryWnd::AfterInit() {
    SetTabRoot(Find("Tab"));
    RegisterEventClick("CloseBtn", [this] { Close(); });
}

void MysteryWnd::AfterShow() {
    const auto* realm = BattleBaseManager::instance().Find(MysteryId);
    if (!realm) return Logger::LogErrorFormat("BattleBaseManager null ID:{0}", MysteryId);
    auto& chapters = Game::Get<ChapterController>();
    chapters.SetMysteryBase(*realm);
    chapters.OnCheckPointMijingRank(MysteryId);
    TabWindowBase::AfterShow();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Mystery);
}

void MysteryWnd::BeforeClose() {
    if (const auto closed = std::exchange(mClosed, nullptr)) closed();
}

}  // namespace VurHotfixRunTime
