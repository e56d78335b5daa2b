/*
 * Keeps the claim states of the online-time rewards as the server last sent them, and works out
 * locally how long the next one still takes. The replies rewrite or patch RewardState and end in
 * Change(), which passes the news to the reminder sign, the red dots and the listeners of
 * WelfareEvents::Online. Update() watches the countdown and asks the server again once it has run
 * out, so a reward becomes claimable through a reply and not by the local clock alone. The hub
 * button and its red dot read the same state.
 */
#include "features/events/welfare/OnlineRewardController.h"

#include "clock/HeartBeatController.h"
#include "features/events/welfare/WelfareEvents.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/OnlineRewardCommands.h"
#include "tables/catalogue/Events.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

OnlineRewardController& OnlineRewards() { return Game::Get<OnlineRewardController>(); }

const AtLogin<L2C_OnlineRewardInfoCommand, &OnlineRewardController::ReqOnlineRewardInfo> sAtLogin{20};

const HubButton sButton{{.name = "Button_Online",
                         .press = [] { OpenWindow("WelfareWnd", 2); },
                         .unlock = {{ClientBuildingType::Welfare, 3}},
                         .isShown = [] { return !OnlineRewards().FullReward(); },
                         .text =
                             [] {
                                 constexpr int kWaits = 708;
                                 return OnlineRewards().UnclaimedReward() ? CommonHelper::GetTranslate(kWaits)
                                                                          : OnlineRewards().TimeToNext();
                             }}};
const RedDot sDot{"LC/ButtonList/Button_Online/Alert", [] { return OnlineRewards().UnclaimedReward(); }};

}  // namespace

struct OnlineRewardController::Replies {
    static inline const Handlers sAll{
        On<L2C_OnlineRewardInfoCommand>{[](OnlineRewardController& me, const auto& reply) {
            // The info reply carries the whole list, so the old states are dropped first;
            // appending to them would shift the indexes.
            me.RewardState.clear();
            for (const int state : reply.RewardState) me.RewardState.push_back(EClaim{state});
            // LoginTime and OnlineTime belong together: OnlineTime() adds the time since the one
            // to the other, so both have to come from the same reply.
            me.mLoginTime = reply.LoginTime;
            me.mBefore = reply.OnlineTime;
            me.Change();
        }},
        On<L2C_OnlineRewardGetCommand>{[](OnlineRewardController& me, const auto& reply) {
            // The claim replies name only the rewards taken, so the list is patched in place and
            // no new info request is needed.
            me.MarkTaken(reply.Index);
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.Change();
        }},
        On<L2C_OnlineRewardGetAllCommand>{[](OnlineRewardController& me, const auto& reply) {
            for (const int index : reply.Index) me.MarkTaken(index);
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.Change();
        }},
    };
};

void OnlineRewardController::Init() {
    constexpr int kModule = 13;
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqOnlineRewardInfo(); });
}

void OnlineRewardController::Reset() {
    ControllerBase::Reset();
    // With an empty list NextReward() gives -1, so Update() sends nothing until an info reply has
    // filled the list again.
    RewardState.clear();
}

// Requests the states again once the next reward should be due.
void OnlineRewardController::Update(float deltaTime) {
    constexpr float kPause = 5;  // seconds between requests: the server's clock may be behind
    mSinceAsked += deltaTime;
    // NextReward() has to be tested too: SecondsToNext() is also 0 when no reward is left, and
    // that would send a request every five seconds.
    if (mSinceAsked < kPause || NextReward() < 0 || SecondsToNext() > 0) return;
    ReqOnlineRewardInfo();
}

EClaim OnlineRewardController::StateOf(int index) const {
    // An index past the list, as before the first reply, counts as not yet due.
    return index < std::ssize(RewardState) ? RewardState[static_cast<size_t>(index)] : EClaim::NotYet;
}

int OnlineRewardController::OnlineTime() const {
    // The sum is in milliseconds: with 1,500,000 before the login and 90,000 since, the result is
    // 1590 seconds.
    return static_cast<int>((mBefore + HeartBeatController::MSecond() - mLoginTime) / 1000);
}

int OnlineRewardController::NextReward() const {
    const auto next = std::ranges::find(RewardState, EClaim::NotYet);
    const auto index = next - RewardState.begin();
    // The state list and the table can differ in length; a reward without a table row has no time
    // to count down to, so it is treated as none.
    const bool isKnown = next != RewardState.end() && index < std::ssize(OnLineRewardbaseManager::instance().Rows());
    return isKnown ? static_cast<int>(index) : -1;
}

int OnlineRewardController::SecondsToNext() const {
    const int next = NextReward();
    if (next < 0) return 0;
    // A row time of 1800 with 1590 seconds online leaves 210, shown as "03:30". The result stops
    // at 0 while the server has not yet confirmed a reward that is due.
    return std::max(OnLineRewardbaseManager::instance().Rows()[static_cast<size_t>(next)].time - OnlineTime(), 0);
}

std::string OnlineRewardController::TimeToNext() const {
    return engine::Format("{0:00}:{1:00}", SecondsToNext() / 60, SecondsToNext() % 60);
}

bool OnlineRewardController::FullReward() const {
    // This is also true for an empty list, so the hub button stays hidden until the first info
    // reply arrives.
    return std::ranges::all_of(RewardState, [](EClaim state) { return state == EClaim::Taken; });
}
bool OnlineRewardController::UnclaimedReward() const { return std::ranges::count(RewardState, EClaim::Ready) > 0; }

void OnlineRewardController::MarkTaken(int index) {
    // An index from a reply that does not fit the current list is ignored.
    if (index >= 0 && index < std::ssize(RewardState)) RewardState[static_cast<size_t>(index)] = EClaim::Taken;
}

void OnlineRewardController::Change() {
    // Runs after RewardState is up to date, because the sign is computed from it here.
    Game::Get<RemindController>().SetSign(UnclaimedReward(), Build_Bubble::Welfare, Build_Child::Subset_2);
    RedDot::Refresh();
    Game::EventMgr().Fire(WelfareEvents::Online{});
}

void OnlineRewardController::ReqOnlineRewardInfo() {
    // The timer restarts here and not in Update(), so requests from the login or the heartbeat
    // also put off the next automatic one.
    mSinceAsked = 0;
    SendCommand<C2L_OnlineRewardInfoCommand>();
}
void OnlineRewardController::ReqOnlineRewardGet(int index) {
    SendCommand<C2L_OnlineRewardGetCommand>([index](auto& request) { request.Index = index; });
}
void OnlineRewardController::ReqOnlineRewardGetAll() { SendCommand<C2L_OnlineRewardGetAllCommand>(); }

}  // namespace VurHotfixRunTime
