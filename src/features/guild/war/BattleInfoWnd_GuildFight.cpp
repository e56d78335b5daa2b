/*
 * Runs the window for one chapter of the war. InitData picks the chapter. AfterShow then registers
 * the listeners, draws from what the controller already knows and asks for the chapters' data,
 * whose event draws again. Refresh chooses by the war's stage which buttons and texts appear, and
 * fills the shared text fields through either ShowDeclaring or ShowPairing. The buttons for rate
 * and bid only send requests, so the window changes when the controller has taken in the answer
 * and fired its event. The offered price is kept here until it is sent.
 */
#include "features/guild/war/BattleInfoWnd_GuildFight.h"

#include "clock/HeartBeatController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/inventory/BagController.h"
#include "protocol/GuildWar.h"
#include "rules/KnownItem.h"
#include "tables/catalogue/Guild.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"
#include "ui/shared/OpenWindow.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

using Stage = GuildWarController::Stage;

namespace {
const auto sType = Describe<BattleInfoWnd_GuildFight, WindowBase>();
GuildWarController& War() { return Game::Get<GuildWarController>(); }
}  // namespace

// Has to run before the window is shown, because AfterShow closes a window without a chapter.
void BattleInfoWnd_GuildFight::InitData(int position) { mChapter = GuildWarBaseManager::instance().Get(position); }

void BattleInfoWnd_GuildFight::AfterInit() {
    engine::Node *rate = Find("TaxRate"), *price = Find("DeclareCosts");
    mBids.Use(Find("BidViewport"));
    RegisterEventClick(Find("Up_Button", rate), [this] { ChangeRate(1); });
    RegisterEventClick(Find("Down_Button", rate), [this] { ChangeRate(-1); });
    RegisterEventClick(Find("Up_Button", price), [this] { ChangePrice(1); });
    RegisterEventClick(Find("Down_Button", price), [this] { ChangePrice(-1); });
    RegisterEventClick("Button_Join", [this] { Declare(); });
    RegisterEventClick("Button_Deploy", [] {
        EditLineUp(
            "guild war", [] { return War().Info().DisplayList; },
            [](const std::vector<int64_t>& team) { War().ReqGuildWarDisplaySet(team); });
    });
    RegisterEventClick("Button_GuildPlanning", [] { OpenWindow("GuildFight_Preview"); });
    RegisterEventClick("Button_BidList", [this] {
        // The panel opens before the bids are there. ShowBids fills it when the controller fires
        // its event, from a stored list or from the server's answer.
        SetActive("Tips_Bid", true);
        War().ReqGuildWarDeclarePriceList(mChapter->ID);
    });
    RegisterEventClick("Close_Bid", [this] { SetActive("Tips_Bid", false); });
}

void BattleInfoWnd_GuildFight::AfterShow() {
    // Leaves before any listener is registered, since the handlers use mChapter without testing
    // it.
    if (!mChapter) return Close();
    Listen<GuildWarInfoEvent>(&BattleInfoWnd_GuildFight::Refresh);
    Listen<ChapterEvent::GuildWarChapterInfoEvent>(&BattleInfoWnd_GuildFight::Refresh);
    Listen<DeclareWarListInfoEvent>(&BattleInfoWnd_GuildFight::ShowPairing);
    Listen<GuildWarDeclarePriceListEvent>(&BattleInfoWnd_GuildFight::ShowBids);
    SetActive("Tips_Bid", false);
    // Each showing starts again at the chapter's lowest price, so an offer left from another
    // chapter is not carried over.
    mPrice = mChapter->cost;
    Refresh();
    War().ReqGuildWarMapInfo();
}

void BattleInfoWnd_GuildFight::BeforeClose() { mBids.Clear(); }

void BattleInfoWnd_GuildFight::Refresh() {
    const Stage stage = War().m_Stage();
    // Stage::Over sets neither flag, which hides the countdown and both buttons for the paired
    // stages.
    const bool isDeclaring = stage == Stage::Declaring, isPaired = stage == Stage::Waiting || stage == Stage::Fighting;
    SetText("ChapterName", mChapter->ChapterName);
    SetText("Description", mChapter->description);
    SetText("DeclareWarText", BidState());
    SetActive("Fighting", stage == Stage::Fighting);
    SetActive("CountDown", isDeclaring);
    SetActive("Button_BidList", isPaired);
    SetActive("Button_GuildPlanning", isPaired);
    // A guild bids for one chapter at a time: any DeclareWarID other than 0 takes away the price
    // and the button, on this chapter and on the others.
    const bool mayDeclare = isDeclaring && GuildWarController::IsPresident() && War().DeclareWarID() == 0;
    SetActive("DeclareCosts", mayDeclare);
    SetActive("Button_Join", mayDeclare);
    ShowHolder();
    // Zero steps leave a valid price as it is and just write it into the field.
    ChangePrice(0);
    if (isDeclaring) return ShowDeclaring();
    ShowPairing();
    // The event that follows runs ShowPairing and not Refresh, so this request does not set off
    // another one.
    War().ReqGuildWarDeclareWarList();
}

void BattleInfoWnd_GuildFight::ShowHolder() {
    constexpr int kNobody = 31009, kOwn = 31010, kPercent = 12139;
    const auto info = War().GetDeclareWarInfo(mChapter->ID);
    const bool isHeld = info && !info->GuildName.empty(), isOwn = War().OccupyID() == mChapter->ID;
    const bool isMine = isOwn && GuildWarController::IsPresident();
    // OccupyID gives 0 when there is no OccupyInfo, so a match with a chapter's nonzero ID means
    // that the pointer can be followed. The own guild's rate comes from there, another guild's
    // from the chapter list.
    const int rate = isOwn ? War().Info().OccupyInfo->Rate : isHeld ? info->Rate : 0;
    SetText("GuildName", isOwn    ? CommonHelper::GetTranslate(kOwn)
                         : isHeld ? engine::PlainWords(info->GuildName)
                                  : CommonHelper::GetTranslate(kNobody));
    SetActive("TaxRate", isHeld || isOwn);
    SetText("Rate", CommonHelper::Format(kPercent, rate));
    engine::Node* group = Find("TaxRate");
    // A button turns grey at its limit. With limits of 5 and 20, a rate of 20 greys Up and a rate
    // of 5 greys Down. ChangeRate tests the limits again before it sends anything.
    for (const auto& [button, isLast] :
         {std::pair{"Up_Button", rate >= mChapter->maxRate}, {"Down_Button", rate <= mChapter->minRate}}) {
        SetActive(button, isMine, group);
        UIHelper::GreyImage(Find<engine::Image>(button, group), isLast);
    }
}

// Shows how many guilds want the chapter, and how long they can still bid.
void BattleInfoWnd_GuildFight::ShowDeclaring() {
    constexpr int kCount = 31011;
    const auto info = War().GetDeclareWarInfo(mChapter->ID);
    SetText("DeclareText", CommonHelper::GetTranslate(kCount));
    SetText("Text1", info ? info->DeclareWarNum : 0);
    // ShowPairing writes the second guild's name here, so it has to be emptied for the count.
    SetText("Text2", "");
    const int64_t end = War().Info().DeclareWarEt;
    std::function<void()> atEnd;  // empty once bidding is over: it would ask the server again and again
    // An end of 0 also counts as Declaring in m_Stage and so reaches this line. It gets no
    // callback either.
    if (end > HeartBeatController::MSecond())
        atEnd = [this] {
            // The controller lets its answer go stale no later than the end of bidding, so this
            // request is not held back by the stored one.
            War().ReqGuildWarInfo();
            Refresh();
        };
    CountDownTo(Find<engine::Text>("CountDownText"), end, std::move(atEnd));
}

void BattleInfoWnd_GuildFight::ShowPairing() {
    constexpr int kPair = 31012;
    // A list can arrive while bids are still open. The fields then belong to ShowDeclaring and
    // must not be overwritten.
    if (War().m_Stage() == Stage::Declaring) return;
    const auto pairing = War().GetDeclareWarListInfo(mChapter->ID);
    SetText("DeclareText", pairing ? CommonHelper::GetTranslate(kPair) : "");
    SetText("Text1", pairing ? engine::PlainWords(pairing->GuildName1) : "");
    SetText("Text2", pairing ? engine::PlainWords(pairing->GuildName2) : "");
}

// Returns a text about the guild's bid for this chapter: made, won or lost. Empty if there is nothing to tell.
std::string BattleInfoWnd_GuildFight::BidState() const {
    constexpr int kDeclared = 31015, kPresidentDecides = 31016, kWon = 31017;
    const bool isOurs = War().DeclareWarID() == mChapter->ID;
    if (War().m_Stage() == Stage::Declaring) {
        if (isOurs) return CommonHelper::GetTranslate(kDeclared);
        // The president gets the button to bid in place of this hint, and a guild that has bid for
        // another chapter gets no text.
        const bool isOpen = War().DeclareWarID() == 0 && !GuildWarController::IsPresident();
        return isOpen ? CommonHelper::GetTranslate(kPresidentDecides) : "";
    }
    // The outcome is told only between the bids and the fights. Once the fights begin the text is
    // empty, even for the winner.
    if (War().m_Stage() != Stage::Waiting || !isOurs) return "";
    return War().HasBidWon() ? CommonHelper::GetTranslate(kWon) : War().HasBidFailed() ? "竞价失败" : "";
}

void BattleInfoWnd_GuildFight::ShowBids() {
    mBids.Fill(War().Bids(mChapter->ID), [this](engine::Node* row, const Msg::DeclarePriceListInfo& bid) {
        const DateTime time = HeartBeatController::Date(bid.OptTime);
        RankRow::Show(row, bid.No, bid.GuildName, engine::Format("{0}", bid.Price));
        // Two digits each, so five past nine reads 09:05.
        SetText("Time", engine::Format("{0:D2}:{1:D2}", time.Hour(), time.Minute()), row);
    });
}

// ---- What the president decides

void BattleInfoWnd_GuildFight::ChangePrice(int steps) {
    constexpr int kThousands = 30036;
    // std::clamp needs a lower bound that is not above the upper one, hence the max for a chapter
    // whose maxCost is below its cost. With cost 100000, step 10000 and maxCost 125000, one step
    // up from 120000 stops at 125000, and the next step down gives 115000.
    mPrice = std::clamp(mPrice + steps * mChapter->step, mChapter->cost, std::max(mChapter->cost, mChapter->maxCost));
    // The division drops the remainder: 125500 is shown as 125. The bid itself is sent in full.
    SetText("InputCosts", CommonHelper::Format(kThousands, mPrice / 1000));
}

void BattleInfoWnd_GuildFight::ChangeRate(int by) const {
    constexpr int kOnlyPresident = 31097;
    if (!GuildWarController::IsPresident()) return TipsWnd::ShowText(kOnlyPresident);
    if (!War().Info().OccupyInfo) return;
    // Counts from the rate the controller holds, which changes only with the server's answer. A
    // second click before that works out the same rate again.
    const int rate = War().Info().OccupyInfo->Rate + by;
    if (mChapter->minRate <= rate && rate <= mChapter->maxRate) War().ReqGuildWarChangeRate(rate);
}

void BattleInfoWnd_GuildFight::Declare() const {
    constexpr int kAsk = 31018, kTooLittle = 31022;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, mPrice / 1000, mChapter->ChapterName),
                              [chapter = mChapter->ID, price = mPrice] {
                                  // Summed when the box runs this function, not when the question
                                  // opens. The player's own copper and the guild's money count
                                  // together.
                                  const int64_t held = Game::Get<BagController>().GetArticleNum(KnownItem::Copper) +
                                                       War().Info().GuildMoney;
                                  if (held < price) return TipsWnd::ShowText(kTooLittle);
                                  War().ReqGuildWarDeclare(chapter, price);
                              });
}

}  // namespace VurHotfixRunTime
