// Shows the guilds' war on the map of the chapters: how many guilds want each chapter, and the own guild's money.
#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/guild/war/GuildWnd_Fight.h"
#include "protocol/GuildWar.h"
#include "tables/catalogue/Chapters.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/framework/TabWindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// Each event redraws every marker from the controller's state. The markers themselves are made
// during the first Refresh that finds a parent window, and are used again after that.
class DungeonChildWnd_Guild final : public WindowBase {
protected:
    void AfterInit() override {
        RegisterEventClick("JinKu", OpenAllocation);
        mMarkers.clear();
    }
    void AfterShow() override {
        Listen<GuildWarInfoEvent>(&DungeonChildWnd_Guild::Refresh);
        Listen<ChapterEvent::GuildWarChapterInfoEvent>(&DungeonChildWnd_Guild::Refresh);
        Listen<GuildWndEvent::GuildInfo>(&DungeonChildWnd_Guild::OnGuild);
        Refresh();
        Game::Get<GuildWarController>().ReqGuildWarMapInfo();
    }
    void BeforeClose() override {
        // The markers hang on the parent's chapter nodes, outside this window, so closing it would
        // leave them on the map. The tools stay in mMarkers, and the next Refresh fills them
        // again.
        for (UIGridTool& marker : mMarkers) marker.GenerateElem(0);
        for (const char* name : {"GuildWnd_FundAllocation", "BattleInfoWnd_GuildFight"})
            if (WindowBase* window = Game::WindowsMgr().FindWindowByName(name)) Game::WindowsMgr().Close(window);
    }

private:
    // Opens the tab of the battles if the player has no guild any more.
    void OnGuild() {
        constexpr int kBattles = 0;  // tab of the battles
        if (!Game::Get<GuildController>().IsJoinGuild() && ParentWindow())
            static_cast<TabWindowBase*>(ParentWindow())->TabIndex(kBattles);
    }

    void Refresh() {
        // Stands before the parent test, so the money is kept up to date even without a map.
        SetText("TongBiText", Game::Get<GuildWarController>().Info().GuildMoney);
        if (!ParentWindow()) return;
        const auto& chapters = ChapterBaseManager::instance().Rows();
        const auto& items = Find("Chapter", ParentWindow()->gameObject())->Children();
        // Stops at the shorter of the two: five chapters on a map with four nodes give four
        // markers.
        for (size_t index = 0; index < std::min(chapters.size(), items.size()); ++index) {
            // The index rises by one from 0, so a missing tool is appended exactly at its
            // chapter's place. Later runs find it there and skip this.
            if (index == mMarkers.size())
                mMarkers.emplace_back(Find("GuildWarInfo", items[index].get()), Find("GangWarsData"));
            mMarkers[index].GenerateElem(1);
            ShowMarker(mMarkers[index].Get(0), chapters[index].id);
        }
    }

    void ShowMarker(engine::Node* marker, int chapter) {
        constexpr int kCount = 31014;
        const auto& war = Game::Get<GuildWarController>();
        const auto info = war.GetDeclareWarInfo(chapter);
        const bool isWanted = war.DeclareWarID() == chapter;
        SetText("DeclareNumber", CommonHelper::Format(kCount, info ? info->DeclareWarNum : 0), marker);
        // A bid goes before possession: a chapter that the guild holds and also bids for shows
        // only the bid's mark, and neither mark once that bid has failed.
        SetActive("Occupy", !isWanted && war.OccupyID() == chapter, marker);
        SetActive("Declare", isWanted && !war.HasBidFailed(), marker);
    }

    std::vector<UIGridTool> mMarkers;  // one for each chapter, in the map's order
};

static const auto sType = Describe<DungeonChildWnd_Guild, WindowBase>();
static const TabPage sPage{"DungeonChildWnd_Guild", "DungeonWnd_Map", 1};

}  // namespace VurHotfixRunTime
