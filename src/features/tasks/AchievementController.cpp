#include "features/tasks/AchievementController.h"

#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/RemindController.h"
#include "features/tasks/AchievementEvents.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/AchievementCommands.h"
#include "tables/catalogue/Chapters.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_AchievementInfo, &AchievementController::ReqAchievementInfo> sAchievementInfoAtLogin{39};
const AtLogin<L2C_ChapterRewardInfo, &AchievementController::ReqChapterRewardInfo> sChapterRewardInfoAtLogin{40};
const AtLogin<L2C_ChapterRewardHrInfo, &AchievementController::ReqChapterRewardHrInfo> sChapterRewardHrInfoAtLogin{42};
// Asks for the goals in the town: the server does not tell when a dungeon run has reached one.
const InTown sInTown{[] {
    auto& mine = Game::Get<AchievementController>();
    mine.ReqAchievementInfo();
    mine.ReqChapterRewardInfo();
    mine.ReqChapterRewardHrInfo();
}};

template <class Manager>
std::optional<int> ChapterOf(int id) {
    const auto* row = Manager::instance().FindOrLog(id);
    return row ? std::optional(row->chapter) : std::nullopt;
}

template <class Command>
void Take(int id, int tag) {
    SendCommand<Command>([&](auto& request) {
        request.Id = id;
        request.Tag = tag;
    });
}

// Handle the replies for normal and for nightmare chapters, which are alike.
template <class Reply>
void OnInfo(ChapterRewards& chapters, const Reply& reply) {
    chapters.SetInfo({reply.ChapterItem.begin(), reply.ChapterItem.end()},
                     {reply.ChapterBox.begin(), reply.ChapterBox.end()});
    Game::EventMgr().Fire(ChapterRewardInfoEvent{});
}
template <class Reply>
void OnTaken(ChapterRewards& chapters, const Reply& reply) {
    if (!reply.ChapterData) return;
    if (reply.Tag != AchievementController::Goal)
        chapters.UpdateBox(reply.ChapterData);
    else if (!chapters.UpdateGoal(reply.ChapterData))
        return;
    if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
    Game::EventMgr().Fire(ChapterRewardGetEvent{});
}

}  // namespace

struct AchievementController::Replies {
    static inline const Handlers sAll{
        On<L2C_AchievementInfo>{[](AchievementController& me, const auto& reply) {
            me.m_AchievementInfos.assign(reply.Item.begin(), reply.Item.end());
            me.Remind();
            Game::EventMgr().Fire(AchievementInfoEvent{});
        }},
        On<L2C_AchievementGet>{[](AchievementController& me, const auto& reply) {
            if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
            for (const auto& item : reply.Item) Records::Put(me.m_AchievementInfos, &Msg::RewardListItem::Id, item);
            Game::EventMgr().Fire(AchievementGetEvent{});
            me.Remind();
        }},
        On<L2C_ChapterRewardInfo>{[](AchievementController& me, const auto& reply) { OnInfo(me.Chapters, reply); }},
        On<L2C_ChapterRewardHrInfo>{
            [](AchievementController& me, const auto& reply) { OnInfo(me.NightmareChapters, reply); }},
        On<L2C_ChapterRewardGet>{[](AchievementController& me, const auto& reply) { OnTaken(me.Chapters, reply); }},
        On<L2C_ChapterRewardHrGet>{
            [](AchievementController& me, const auto& reply) { OnTaken(me.NightmareChapters, reply); }},
    };
};

AchievementController::AchievementController()
    : Chapters(&ChapterOf<ChapterRewardBaseManager>, Build_Child::Subset_2),
      NightmareChapters(&ChapterOf<ChapterRewardHrBaseManager>, Build_Child::Subset_3) {}

void AchievementController::Init() {
    ControllerBase::Init();
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&AchievementController::ReqAchievementInfo);
}

void AchievementController::Reset() {
    ControllerBase::Reset();
    m_AchievementInfos.clear();
    Chapters.Reset();
    NightmareChapters.Reset();
}

// ---- Achievements

AchievementController::Item AchievementController::GetAchievementInfo(int index) const {
    return Records::At(m_AchievementInfos, index);
}

void AchievementController::Remind() const {
    Game::Get<RemindController>().SetSign(ChapterRewards::AnyReady(m_AchievementInfos), Build_Bubble::Dailytask,
                                          Build_Child::Subset_1);
}

// ---- Requests

void AchievementController::ReqAchievementInfo() { SendCommand<C2L_AchievementInfo>(); }
void AchievementController::ReqAchievementGet(int id) {
    SendCommand<C2L_AchievementGet>([id](auto& request) { request.Id = id; });
}
void AchievementController::ReqChapterRewardInfo() { SendCommand<C2L_ChapterRewardInfo>(); }
void AchievementController::ReqChapterRewardHrInfo() { SendCommand<C2L_ChapterRewardHrInfo>(); }
void AchievementController::ReqChapterRewardGet(int id, Tag tag) { Take<C2L_ChapterRewardGet>(id, tag); }
void AchievementController::ReqChapterRewardHrGet(int id, Tag tag) { Take<C2L_ChapterRewardHrGet>(id, tag); }

}  // namespace VurHotfixRunTime
