/*
 * Holds what the client knows of the guild war and is the one place that asks the server about it.
 * A request is sent only if the stored answer is missing or stale; otherwise most requests just
 * fire the event that an answer would fire. Replies stores each answer and then fires its event,
 * on which the windows read the state again through the getters. The stage is not stored but
 * worked out from the clock and the end of bidding. Init must run before the getters, since they
 * follow mInfo without a test.
 */
#include "features/guild/war/GuildWarController.h"

#include "battle/settlement/GuildTax.h"
#include "clock/OpenHours.h"
#include "features/dungeons/DeclaredWar.h"
#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/war/GuildWarEvents.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Guild.h"
#include "protocol/GuildWarCommands.h"
#include "tables/catalogue/Tasks.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kWarBegins = 26, kWarEnds = 25;  // rows of ModuleBase
// Ten minutes. It applies to the guild's war info and to the chapter list. Bids, pairings and
// reports do not age and stay until they are dropped.
constexpr int64_t kFresh = 600'000;            // milliseconds that answers stay fresh
constexpr int kWon = 1, kFailed = 2;           // values of DeclareState: what became of the guild's bid

GuildWarController& War() { return Game::Get<GuildWarController>(); }
int64_t Now() { return HeartBeatController::MSecond(); }

// Gives the first time listed for the module, or 0 if the row is missing or lists none.
int HourOf(int module) {
    const auto* row = ModuleBaseManager::instance().Find(module);
    return row && !row->refresh.Times.empty() ? row->refresh.Times.front() : 0;
}

// ---- Functions of the war that other features call

Features::DeclaredWar HolderOf(int chapter) {
    const auto info = War().GetDeclareWarInfo(chapter);
    // An unknown chapter gives an empty DeclaredWar, so other features need no null test.
    return info ? Features::DeclaredWar{info->GuildName, GuildHelper::GuildSmallIcon(info->GuildIcon), info->Rate}
                : Features::DeclaredWar();
}
const Provides sHolder(Features::GetDeclareWarInfo, HolderOf);
const Provides sMap(Features::ReqGuildWarMapInfo, [] {
    War().ReqGuildWarMapInfo();
    // The map needs both answers: the first tells how many guilds want each chapter, the second
    // which one the own guild holds or bids for.
    War().ReqGuildWarInfo();
});
const Provides sTax(Features::GetGuildWarTax, [] {
    const auto& tax = War().Tax();
    // Until a tax message has come there is nothing to tell, and the result is an empty GuildTax.
    return tax ? Features::GuildTax{tax->GuildName, tax->GuildTax} : Features::GuildTax();
});
const Provides sInfo(Features::ReqGuildWarInfo, [] { War().ReqGuildWarInfo(); });
const Provides sNoGuild(Features::ClearGuildWarInfo, [] { War().ClearGuildWarInfo(); });
const Provides sTaxShown(Features::ClearGuildWarTax, [] { War().ClearGuildWarTax(); });

}  // namespace

// Takes in the server's messages. Being nested, it may write the controller's private members, and
// each function is handed the controller as its first argument. State is always written before the
// event is fired, because listeners read it back through the getters.
struct GuildWarController::Replies {
    // Keeps the answer only until bidding ends: then the server knows which bids have won.
    static void OnInfo(GuildWarController& me, const std::shared_ptr<Msg::L2C_GuildWarInfo>& reply) {
        me.mInfo = reply;
        me.mInfoEnd = Now() + kFresh;
        // An answer at 19:55 with bidding until 20:00 goes stale at 20:00 and not at 20:05. After
        // bidding the full ten minutes hold.
        if (Now() < reply->DeclareWarEt) me.mInfoEnd = std::min(me.mInfoEnd, reply->DeclareWarEt);
        Game::EventMgr().Fire(GuildWarInfoEvent{});
    }

    static void OnChapters(GuildWarController& me, const Msg::L2C_GuildWarMapInfo& reply) {
        // The answer replaces the whole list, so chapters that it no longer names disappear.
        me.mChapters.clear();
        for (const auto& chapter : reply.Info) Records::Put(me.mChapters, &Msg::DeclareWarInfo::CId, chapter);
        me.mChaptersEnd = Now() + kFresh;
        Game::EventMgr().Fire(ChapterEvent::GuildWarChapterInfoEvent{});
    }

    static void OnDeclared(GuildWarController& me, const Msg::L2C_GuildWarDeclare& reply) {
        constexpr int kDeclared = 31025;
        const auto setCount = [&](Msg::DeclareWarInfo& chapter) { chapter.DeclareWarNum = reply.DeclareWarNum; };
        // Done before Change, whose event makes the windows read this count again. No event for
        // the chapters is fired here.
        Records::Change(me.mChapters, &Msg::DeclareWarInfo::CId, reply.CId, setCount);
        // The stored bids lack the new one, so they are dropped and the next request goes to the
        // server.
        me.mBids.erase(reply.CId);
        me.Change([&](Msg::L2C_GuildWarInfo& info) {
            info.GuildMoney = reply.GuildMoney;
            // A new record, so that the one shared with older copies of the state stays unchanged.
            // The chapter's ID is enough for DeclareWarID.
            info.DeclareWarInfo = std::make_shared<Msg::DeclareWarInfo>();
            info.DeclareWarInfo->CId = reply.CId;
        });
        TipsWnd::ShowText(kDeclared);
    }

    static void OnRate(GuildWarController& me, const Msg::L2C_GuildWarChangeRate& reply) {
        // Generic, because it is used on two kinds of record that both have a Rate.
        const auto setRate = [&](auto& record) { record.Rate = reply.Rate; };
        if (!me.OccupyID()) return;
        // The rate is kept twice: in the chapter list, which HolderOf reads for other features,
        // and in the guild's own info, which the chapter's window shows. Both have to change
        // together.
        Records::Change(me.mChapters, &Msg::DeclareWarInfo::CId, me.OccupyID(), setRate);
        // Copying the info copies just the pointer to OccupyInfo, so that record is replaced by a
        // changed copy too.
        me.Change([&](Msg::L2C_GuildWarInfo& info) { Records::Replace(info.OccupyInfo, setRate); });
    }

    static inline const Handlers sAll{
        On<L2C_GuildWarInfo>{
            {.isQuiet = true},
            [](GuildWarController& me, const std::shared_ptr<Msg::L2C_GuildWarInfo>& reply) { OnInfo(me, reply); },
        },
        On<L2C_GuildWarMapInfo>{{.isQuiet = true, .isAll = true},
                                [](GuildWarController& me, const auto& reply) { OnChapters(me, reply); }},
        OnView<L2C_GuildWarMoney>{[](GuildWarController& me, const Msg::L2C_GuildWarMoney& reply) {
            me.Change([&](Msg::L2C_GuildWarInfo& info) {
                info.GuildMoney = reply.GuildMoney;
                info.OccupyInfo = reply.OccupyInfo;
            });
        }},
        On<L2C_GuildWarAddMoney>{[](GuildWarController&, const Msg::L2C_GuildWarAddMoney& push) {
            constexpr int kMore = 31023;
            TipsWnd::ShowText(kMore, push.AddMoney);
        }},
        On<L2C_GuildWarTax>{[](GuildWarController& me, const std::shared_ptr<Msg::L2C_GuildWarTax>& push) {
            me.mTax = push;
            Game::EventMgr().Fire(GuildWarTaxEvent{});
        }},
        On<L2C_GuildWarDisplaySet>{
            [](GuildWarController& me, const Msg::L2C_GuildWarDisplaySet& reply) {
                me.Change([&](Msg::L2C_GuildWarInfo& info) { info.DisplayList = reply.DisplayList; });
            },
        },
        On<L2C_GuildWarDeclare>{
            [](GuildWarController& me, const auto& reply) { OnDeclared(me, reply); },
        },
        On<L2C_GuildWarChangeRate>{
            [](GuildWarController& me, const auto& reply) { OnRate(me, reply); },
        },
        On<L2C_GuildWarAllocation>{
            [](GuildWarController& me, const Msg::L2C_GuildWarAllocation&) {
                Game::EventMgr().FireNow(GuildWarAllocationEvent{});
                // The answer's content is not read, so the guild's new balance is asked for
                // separately.
                me.ReqGuildWarMoney();
            },
        },
        OnView<L2C_GuildWarDeclarePriceList>{
            [](GuildWarController& me, const Msg::L2C_GuildWarDeclarePriceList& reply) {
                // An empty answer is stored as well. The chapter then counts as known, and opening
                // its list again sends no second request.
                me.mBids[reply.CId].assign(reply.Info.begin(), reply.Info.end());
                Game::EventMgr().FireNow(GuildWarDeclarePriceListEvent{reply.CId});
            }},
        OnView<L2C_GuildWarDeclareWarList>{[](GuildWarController& me, const Msg::L2C_GuildWarDeclareWarList& reply) {
            me.mPairings.assign(reply.Info.begin(), reply.Info.end());
            // A separate flag, because an empty list is a valid answer and must not look like one
            // that is still missing.
            me.mHasPairings = true;
            Game::EventMgr().FireNow(DeclareWarListInfoEvent{});
        }},
        OnView<L2C_GuildWarActionList>{
            [](GuildWarController& me, const std::shared_ptr<Msg::L2C_GuildWarActionList>& reply) {
                me.mReports[reply->Tag] = reply;
                Game::EventMgr().FireNow(GuildWarActionListEvent{});
            }},
        On<L2C_GuildWarAction>{
            [](GuildWarController& me, const Msg::L2C_GuildWarAction& reply) {
                // Replaces a recording that nobody has fetched yet. CurrentReports hands it out.
                me.mCurrentReports.emplace(reply.FightAction.begin(), reply.FightAction.end());
            },
        },
    };
};

void GuildWarController::Init() {
    ControllerBase::Init();
    // Reset may already have made the record, and that one is kept.
    if (!mInfo) mInfo = std::make_shared<Msg::L2C_GuildWarInfo>();
    Game::Get<HeartBeatController>().AddHandle(kWarBegins, [this] { RequestAgain(); });
    Game::Get<HeartBeatController>().AddHandle(kWarEnds, [this] { OnDeadline(); });
}

void GuildWarController::Reset() {
    ControllerBase::Reset();
    ClearGuildWarInfo();
}

// Puts an empty record in place of the old one and never null, as the getters rely on it. The tax
// notice and a fetched recording are not touched.
void GuildWarController::ClearGuildWarInfo() {
    mInfo = std::make_shared<Msg::L2C_GuildWarInfo>();
    // An end of 0 lies in the past, so the next request for either goes to the server.
    mInfoEnd = mChaptersEnd = 0;
    mHasPairings = false;
    mChapters.clear();
    mPairings.clear();
    mBids.clear();
    mReports.clear();
}

// Called at the end of the day's war: marks the new report with a red dot, and asks for everything anew.
void GuildWarController::OnDeadline() {
    // Must come before the clearing below, which also wipes the outcome of the bid.
    if (HasBidWon()) Game::Get<RemindController>().OpenSign(Build_Bubble::Guild, Build_Child::Subset_5, Overlay::Once);
    // Zero means that no answer has been stored since the last clearing or renewal, so there is
    // nothing to ask for anew.
    if (mInfoEnd == 0) return;
    ClearGuildWarInfo();
    RequestAgain();
}

// Asks the server for the war's state anew, so that an open map or panel shows the next stage.
void GuildWarController::RequestAgain() {
    // Only the freshness is taken away. The old state stays readable until the answers replace it,
    // so open windows do not go blank.
    mInfoEnd = mChaptersEnd = 0;
    ReqGuildWarInfo();
    // ReqGuildWarInfo tests for a guild itself, but ReqGuildWarMapInfo does not, hence the test
    // here.
    if (Game::Get<GuildController>().IsJoinGuild()) ReqGuildWarMapInfo();
}

// Replaces the state by a changed copy: whoever holds the old state can still read it.
template <class F>
void GuildWarController::Change(F change) {
    Records::Replace(mInfo, change);
    // The same event as for a full answer, so a window needs one listener for both.
    Game::EventMgr().Fire(GuildWarInfoEvent{});
}

// ---- What is known of the war

int GuildWarController::OccupyID() const { return mInfo->OccupyInfo ? mInfo->OccupyInfo->CId : 0; }
int GuildWarController::DeclareWarID() const { return mInfo->DeclareWarInfo ? mInfo->DeclareWarInfo->CId : 0; }
// The state counts only while ShowDeclareState is set, so both this and HasBidFailed can be false
// at once: no outcome is known yet.
bool GuildWarController::HasBidWon() const { return mInfo->ShowDeclareState && mInfo->DeclareState == kWon; }
bool GuildWarController::HasBidFailed() const { return mInfo->ShowDeclareState && mInfo->DeclareState == kFailed; }

// Returns the war's stage. The fights follow the bids, on the same evening or the next.
GuildWarController::Stage GuildWarController::m_Stage() const {
    const int64_t now = Now();
    // An info without an end of bidding, such as the blank one after a clearing, counts as
    // Declaring.
    if (mInfo->DeclareWarEt == 0 || now < mInfo->DeclareWarEt) return Stage::Declaring;
    // Searches from the end of bidding and not from now: once today's fights are over, a search
    // from now would find tomorrow's and the stage would go back to Waiting. With bidding until
    // 20:00 and fights from 21 to 22, it is Waiting at 20:30, Fighting at 21:30 and Over from
    // 22:00.
    const auto war = OpenHours({{HourOf(kWarBegins), HourOf(kWarEnds)}}).Next(mInfo->DeclareWarEt);
    return now < war->begin ? Stage::Waiting : now < war->end ? Stage::Fighting : Stage::Over;
}

int GuildWarController::MinMoney() {
    constexpr int kRow = 85, kUsual = 100'000;
    return CommonHelper::GetNumber(kRow, kUsual);
}

bool GuildWarController::IsPresident() {
    return Game::Get<GuildController>().MyPosition() == Msg::GuildPosition::GuildPresident;
}

GuildWarController::Record<Msg::DeclareWarInfo> GuildWarController::GetDeclareWarInfo(int chapter) const {
    return Records::Find(mChapters, &Msg::DeclareWarInfo::CId, chapter);
}

GuildWarController::Record<Msg::DeclareWarListInfo> GuildWarController::GetDeclareWarListInfo(int chapter) const {
    return Records::Find(mPairings, &Msg::DeclareWarListInfo::CId, chapter);
}

// Returns a copy of the list, which stays whole if a new answer replaces the stored one. An
// unknown chapter and one without bids both give an empty list.
std::vector<GuildWarController::Record<Msg::DeclarePriceListInfo>> GuildWarController::Bids(int chapter) const {
    const auto bids = mBids.find(chapter);
    return bids == mBids.end() ? std::vector<Record<Msg::DeclarePriceListInfo>>() : bids->second;
}

GuildWarController::Record<Msg::L2C_GuildWarActionList> GuildWarController::Report(int tag) const {
    // Null means that this war's report has not come yet. The report window tells that apart from
    // a report without fights.
    const auto report = mReports.find(tag);
    return report == mReports.end() ? nullptr : report->second;
}

std::optional<std::vector<GuildWarController::Record<Msg::FightAction>>> GuildWarController::CurrentReports() {
    // Hands the recording over and leaves none behind, so a second call gets nothing until another
    // answer arrives.
    return std::exchange(mCurrentReports, std::nullopt);
}

// ---- Requests

void GuildWarController::ReqGuildWarInfo() {
    // Without a guild or with a fresh answer this does nothing and fires no event, unlike the
    // requests below. A caller has to draw from the stored state itself.
    if (Game::Get<GuildController>().IsJoinGuild() && Now() >= mInfoEnd) SendCommand<C2L_GuildWarInfo>();
}

void GuildWarController::ReqGuildWarMapInfo() {
    // A fresh list is announced again, so a window that has just opened gets its event either way.
    if (Now() < mChaptersEnd)
        Game::EventMgr().Fire(ChapterEvent::GuildWarChapterInfoEvent{});
    else
        SendCommand<C2L_GuildWarMapInfo>();
}

void GuildWarController::ReqGuildWarDeclareWarList() {
    // After the fights the day's pairings no longer count. The flag is lowered as well, so that
    // the next war's list is asked for and not taken from here.
    if (m_Stage() == Stage::Over) {
        mHasPairings = false;
        mPairings.clear();
    }
    // When the war is over the event comes with an empty list and the server is not asked.
    if (mHasPairings || m_Stage() == Stage::Over)
        Game::EventMgr().FireNow(DeclareWarListInfoEvent{});
    else
        SendCommand<C2L_GuildWarDeclareWarList>();
}

void GuildWarController::ReqGuildWarDeclarePriceList(int chapter) {
    // A list once received is used again until the guild's own bid for this chapter or
    // ClearGuildWarInfo drops it.
    if (mBids.contains(chapter))
        Game::EventMgr().FireNow(GuildWarDeclarePriceListEvent{chapter});
    else
        SendCommand<C2L_GuildWarDeclarePriceList>([=](auto& request) { request.CId = chapter; });
}

void GuildWarController::ReqGuildWarActionList(int tag) {
    // Past reports are kept by tag. OnDeadline drops them through ClearGuildWarInfo, because after
    // another war each tag stands for a different one.
    if (mReports.contains(tag))
        Game::EventMgr().FireNow(GuildWarActionListEvent{});
    else
        SendCommand<C2L_GuildWarActionList>([=](auto& request) { request.Tag = tag; });
}

void GuildWarController::ReqGuildWarMoney() { SendCommand<C2L_GuildWarMoney>(); }

// The price is the full amount and not the thousands that the window shows. Whether the money
// suffices is tested by the window before it calls this.
void GuildWarController::ReqGuildWarDeclare(int chapter, int price) {
    mDeclare.SendAwaiting<L2C_GuildWarDeclare>([=] {
        SendCommand<C2L_GuildWarDeclare>([=](auto& request) {
            request.CId = chapter;
            request.Price = price;
        });
    });
}

void GuildWarController::ReqGuildWarChangeRate(int rate) {
    mChangingRate.SendAwaiting<L2C_GuildWarChangeRate>(
        [=] { SendCommand<C2L_GuildWarChangeRate>([=](auto& request) { request.Rate = rate; }); });
}

void GuildWarController::ReqGuildWarAllocation(int price, const std::array<int, 4>& rates) {
    mAllocation.SendAwaiting<L2C_GuildWarAllocation>([&] {
        SendCommand<C2L_GuildWarAllocation>([&](auto& request) {
            request.Price = price;
            // The order is turned round: rates of 10, 20, 30 and 40 are sent as Rate1 = 40, Rate2
            // = 30, Rate3 = 20 and Rate4 = 10.
            request.Rate1 = rates[3];
            request.Rate2 = rates[2];
            request.Rate3 = rates[1];
            request.Rate4 = rates[0];
        });
    });
}

void GuildWarController::ReqGuildWarDisplaySet(const std::vector<int64_t>& displayList) {
    // The stored line-up does not change yet. It is taken from the server's answer, which carries
    // the list again.
    SendCommand<C2L_GuildWarDisplaySet>([&](auto& request) { request.DisplayList = displayList; });
}

// The answer fires no event of its own here. It is put into mCurrentReports, where CurrentReports
// fetches it.
void GuildWarController::ReqGuildWarAction(int tag, int no) {
    mAction.SendAwaiting<L2C_GuildWarAction>([=] {
        SendCommand<C2L_GuildWarAction>([=](auto& request) {
            request.Tag = tag;
            request.No = no;
        });
    });
}

void GuildWarController::ReqGuildWarActionExit() { SendCommand<C2L_GuildWarActionExit>(); }

}  // namespace VurHotfixRunTime
