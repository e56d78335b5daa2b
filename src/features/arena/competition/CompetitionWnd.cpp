#include "features/arena/competition/CompetitionWnd.h"

#include "features/arena/competition/PVPUIController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CompetitionWnd, WindowBase>();
const auto sShop = Describe<CompetitionWnd_Shop, WindowBase>();

enum Tab { Pk, Shop, Rank };
const TabPage sPkPage{"CompetitionWnd_Pk", "CompetitionWnd", Pk};
const TabPage sShopPage{"CompetitionWnd_Shop", "CompetitionWnd", Shop};
const TabPage sRankPage{"CompetitionWnd_Rank", "CompetitionWnd", Rank};

PVPUIController& Competition() { return Game::Get<PVPUIController>(); }

}  // namespace

void CompetitionWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] { OnClose(); });
}

void CompetitionWnd::AfterShow() {
    ShowPageSoon([] { Competition().ReqPvpRank(); });
}

// Closes the window. If an opponent is being looked for, the player has to agree that the search ends.
void CompetitionWnd::OnClose() {
    constexpr int kAsk = 844;
    if (!Competition().MatchState()) return Close();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAsk), [this] {
        Competition().ReqPvpMatchCancle();
        Close();
    });
}

}  // namespace VurHotfixRunTime
