/*
 * Shows the fights of a past war, chosen by tab. Choosing a tab empties the list, draws what the
 * controller has stored for that war and asks for its report, and the event that follows draws
 * again. Refresh tells a report that has not come yet from one without fights. A row's video
 * button only asks the controller for the recorded fight and does not play it here.
 */
#include "features/guild/war/GuildFight_Report.h"

#include "features/guild/hall/GuildHelper.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/remind/RemindController.h"
#include "protocol/GuildWar.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/people/PersonCell.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {
const auto sType = Describe<GuildFight_Report, WindowBase>();
GuildWarController& War() { return Game::Get<GuildWarController>(); }
}  // namespace

void GuildFight_Report::AfterInit() {
    mFights.Use(Find("ReportView"));
    mTab.emplace(Find("Tab"), [this](auto&) { RequestReport(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void GuildFight_Report::AfterShow() {
    // Takes away the red dot that the controller's OnDeadline sets after a won bid.
    Game::Get<RemindController>().CloseSign(Build_Bubble::Guild, Build_Child::Subset_5, Overlay::Once);
    Listen<GuildWarActionListEvent>(&GuildFight_Report::Refresh);
    // RequestReport reads the chosen index, so a tab has to be selected first.
    mTab->Select(0);
    RequestReport();
}

void GuildFight_Report::RequestReport() {
    mFights.Clear();  // the chosen war's list then begins at its top
    Refresh();
    War().ReqGuildWarActionList(mTab->GetSelectTagIndex() + 1);
}

void GuildFight_Report::Refresh() {
    // Tags count from 1 and tabs from 0, so the first tab asks for tag 1. The event names no tag,
    // so the tab chosen now decides what is drawn, whichever report has arrived.
    const int tag = mTab->GetSelectTagIndex() + 1;
    const auto report = War().Report(tag);
    const bool isThere = report && !report->Item.empty();
    // While no report is there, both this mark and the guilds stay hidden. A report without fights
    // shows the mark.
    SetActive("Nobody", report && !isThere);
    SetActive("Guilds", isThere);
    if (!isThere) return mFights.Clear();
    ShowGuild("Guild1", report->GuildWarBaseGuild1.get());
    ShowGuild("Guild2", report->GuildWarBaseGuild2.get());
    mFights.Fill(report->Item, [=, this](engine::Node* row, const Msg::WarActionItem& fight) {
        ShowTeam(Find("Left", row), fight.Info1, fight.IsWin);
        // IsWin is told from the left team's side, so the right team gets the opposite.
        ShowTeam(Find("Right", row), fight.Info2, !fight.IsWin);
        // Tag and number are copied into the click, which therefore needs neither the report nor
        // the row's record later.
        RegisterEventClick(Find("Video", row), [tag, number = fight.No] { War().ReqGuildWarAction(tag, number); });
    });
}

void GuildFight_Report::ShowGuild(const char* side, const Msg::GuildWarBaseGuild* guild) {
    engine::Node* node = Find(side);
    // A report may lack one of its guilds, and that side is then hidden as a whole.
    SetActive(node, guild != nullptr);
    if (!guild) return;
    SetText("GuildName", engine::PlainWords(guild->GuildName), node);
    SetPicture("Flag", "GuildFlag", GuildHelper::GuildSmallIcon(guild->GuildIcon), node);
    SetActive("Win", guild->IsGWin, node);
}

// Shows a player's character and the heads of his followers.
void GuildFight_Report::ShowTeam(engine::Node* side, const Team& team, bool hasWon) {
    // Nothing on this side is touched for an empty team; it is only logged.
    if (team.empty()) return Logger::LogErrorFormat("战报单位数量错误 :{0}", team.size());
    SetActive("Winner", hasWon, side);
    SetActive("Loser", !hasWon, side);
    const auto& places = Find("RetinueContent", side)->Children();
    size_t shown = 0;
    for (const auto& member : team) {
        const auto* unit = UnitBaseManager::instance().FindOrLog(static_cast<int>(member->UnitId));
        // A character goes into the person cell and uses up no follower's place. A unit missing
        // from the table is treated like a follower below.
        if (unit && UnitHelper::IsRole(static_cast<EUnitType>(unit->Type))) {
            PersonInfo person;
            person.name = member->Name;
            person.role = unit->ID;
            person.skin = static_cast<int>(member->SkinId);
            person.level = static_cast<int>(member->Level);
            PersonCell::Show(Find("Person", side), person);
            continue;
        }
        const auto* skin = SkinOf(static_cast<int>(member->UnitId), member->SkinId);
        // Members without a skin are passed over and leave no gap. Once the places are full the
        // rest is dropped: seven followers on five places show the first five.
        if (!skin || shown == places.size()) continue;
        engine::Node* place = places[shown++].get();
        const auto* follower = RetinueBaseManager::instance().Find(static_cast<int>(member->UnitId));
        const auto* frame = follower ? CommonHelper::GetItemImageBase(follower->Rare) : nullptr;
        // Without a follower's row or a frame for its rarity, the background stays as it is and
        // just the icon is set.
        if (frame) SetPicture("Bg", AtlasHelper::CommonImage, frame->ReHeadBG, place);
        SetIcon("Icon", EIconType::Unit, skin->icon, place);
    }
    // Sets every place and not only the filled ones, since a row may be drawn again with another
    // team. With three followers on five places, the last two are hidden.
    for (size_t place = 0; place < places.size(); ++place) SetActive(places[place].get(), place < shown);
}

}  // namespace VurHotfixRunTime
