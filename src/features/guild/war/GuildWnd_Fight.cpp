#include "features/guild/war/GuildWnd_Fight.h"

#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/remind/RemindController.h"
#include "protocol/GuildWar.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Guild.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GuildWnd_Fight, WindowBase>();
const TabPage sPage{
    "GuildWnd_Fight", "BuildingCreateGuildWnd", 5, {.mark = MarkTab<Build_Bubble::Guild, Build_Child::Subset_5>}};
constexpr int kNone = 427, kPercent = 12139;  // ids of texts

GuildWarController& War() { return Game::Get<GuildWarController>(); }

}  // namespace

void OpenAllocation() {
    constexpr int kOnlyPresident = 31024, kTooLittle = 31019;
    if (!GuildWarController::IsPresident()) return TipsWnd::ShowText(kOnlyPresident);
    if (War().Info().GuildMoney < GuildWarController::MinMoney())
        return TipsWnd::ShowText(kTooLittle, GuildWarController::MinMoney());
    OpenWindow("GuildWnd_FundAllocation");
}

void GuildWnd_Fight::AfterInit() {
    RegisterEventClick("Coffers", OpenAllocation);
    RegisterEventClick("ResInfo_Button", [this] { ShowMessage(0); });
    RegisterEventClick("Close_Button", [this] { SetActive("Message", false); });
    RegisterEventClick("Report_Button", [this] {
        SetActive("Alert", false, Find("Report_Button"));
        OpenWindow("GuildFight_Report");
    });
    RegisterEventClick("GoTo_Button", [] {
        constexpr int kWar = 1;  // tab of the guilds' war
        if (WindowBase* building = Game::WindowsMgr().FindWindowByName("BuildingWnd")) building->ManualClose();
        JumpWndHelper::JumpWnd(JumpMainWnd::Dungeon, kWar, -1);
    });
    mRules.emplace(Find("Tab", Find("Message")), [this](auto&) { ShowMessage(mRules->GetSelectTagIndex()); });
}

void GuildWnd_Fight::AfterShow() {
    Listen<GuildWarInfoEvent>(&GuildWnd_Fight::Refresh);
    SetActive("Message", false);
    SetActive("Alert", Game::Get<RemindController>().GetRemindState(Build_Bubble::Guild, Build_Child::Subset_5),
              Find("Report_Button"));
    Refresh();
    War().ReqGuildWarMoney();
    War().ReqGuildWarInfo();
}

void GuildWnd_Fight::Refresh() {
    SetText("Text", War().Info().GuildMoney, Find("Coffers"));
    RefreshByOccupyInfo();
    RefreshByDeclareWarInfo();
}

void GuildWnd_Fight::ShowChapter(engine::Node* place, const ChapterBase* chapter) {
    SetActive("MapIcon", chapter != nullptr, place);
    if (chapter) SetPicture("MapIcon", "Map", chapter->chapterBg, place);
}

void GuildWnd_Fight::RefreshByOccupyInfo() {
    constexpr int kHoldsNothing = 12141;
    engine::Node* occupy = Find("Occupy");
    const auto* chapter = ChapterBaseManager::instance().Find(War().OccupyID());
    const auto& held = War().Info().OccupyInfo;
    ShowChapter(occupy, chapter);
    SetText("Name", chapter ? chapter->chapterName : CommonHelper::GetTranslate(kHoldsNothing), occupy);
    SetText("Capacity", chapter ? engine::Format("{0}", held->Earnings) : CommonHelper::GetTranslate(kNone), occupy);
    SetText("TaxRate", chapter ? CommonHelper::Format(kPercent, held->Rate) : CommonHelper::GetTranslate(kNone),
            occupy);
}

// Shows the chapter that the guild has bid for, with its daily earnings in thousands.
void GuildWnd_Fight::RefreshByDeclareWarInfo() {
    constexpr int kNotDeclared = 12142, kEarnings = 12140;
    constexpr double kThousandsADay = 0.024;
    engine::Node* declare = Find("Declare");
    const int id = War().DeclareWarID();
    const auto* chapter = ChapterBaseManager::instance().Find(id);
    const auto* war = GuildWarBaseManager::instance().Find(id);
    ShowChapter(declare, chapter);
    SetText("Name", chapter ? chapter->chapterName : CommonHelper::GetTranslate(kNotDeclared), declare);
    SetText("Capacity",
            War().HasBidFailed() ? "竞价失败"
            : chapter && war     ? CommonHelper::Format(kEarnings, war->earnings.min * kThousandsADay,
                                                        war->earnings.max * kThousandsADay)
                                 : CommonHelper::GetTranslate(kNone),
            declare);
    SetActive("GoTo_Button", !chapter);
}

void GuildWnd_Fight::ShowMessage(int page) {
    constexpr int kRules = 12143;
    SetActive("Message", true);
    mRules->Select(page);
    SetText("Rules", CommonHelper::GetTranslate(kRules + page));
}

}  // namespace VurHotfixRunTime
