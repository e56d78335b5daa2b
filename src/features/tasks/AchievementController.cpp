#include "features/tasks/AchievementController.h"

#include "features/tasks/AchievementEvents.h"
#include "features/remind/RemindController.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/AchievementCommands.h"
#include "startup/Logger.h"
#include "tables/catalogue/Chapters.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_AchievementInfo, &AchievementController::ReqAchievementInfo> sAchievementInfoAtLogin{39};
const AtLogin<L2C_ChapterRewardInfo, &AchievementController::ReqChapterRewardInfo> sChapterRewardInfoAtLogin{40};
const AtLogin<L2C_ChapterRewardHrInfo, &AchievementController::ReqChapterRewardHrInfo> sChapterRewardHrInfoAtLogin{42};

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

// Both kinds of chapters are answered alike.
template <class Reply>
void OnTaken(ChapterRewards& chapters, const Reply& reply, std::string_view name) {
    if (reply.RetCode != 0) return Logger::LogErrorFormat("{0} RetCode={1}", name, reply.RetCode);
    if (!reply.ChapterData) return;
    if (reply.Tag != AchievementController::Goal)
        chapters.TakeBox(reply.ChapterData);
    else if (!chapters.TakeGoal(reply.ChapterData))
        return;
    if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
    Game::EventMgr().Fire(ChapterRewardGetEvent{});
}

}  // namespace

struct AchievementController::Replies {
    static inline const OnCommand<&AchievementController::OnRspAchievementInfo> sInfo;
    static inline const OnCommand<&AchievementController::OnRspAchievementGet> sGet;
    static inline const OnCommand<&AchievementController::OnRspChapterRewardInfo> sChapterInfo;
    static inline const OnCommand<&AchievementController::OnRspChapterRewardGet> sChapterGet;
    static inline const OnCommand<&AchievementController::OnRspChapterRewardHrInfo> sChapterHrInfo;
    static inline const OnCommand<&AchievementController::OnRspChapterRewardHrGet> sChapterHrGet;
};

AchievementController::AchievementController()
    : Chapters(&ChapterOf<ChapterRewardBaseManager>, Build_Child::Subset_2),
      NightmareChapters(&ChapterOf<ChapterRewardHrBaseManager>, Build_Child::Subset_3) {}

void AchievementController::Reset() {
    ControllerBase::Reset();
    m_AchievementInfos.clear();
    Chapters.Reset();
    NightmareChapters.Reset();
}

// ---- Achievements

AchievementController::Item AchievementController::GetAchievementInfo(int index) const {
    return index >= 0 && index < AchievementInfoCount() ? m_AchievementInfos[static_cast<size_t>(index)] : nullptr;
}

void AchievementController::Remind() const {
    Game::Get<RemindController>().SetSign(ChapterRewards::AnyReady(m_AchievementInfos), Build_Bubble::Dailytask,
                                          Build_Child::Subset_1);
}

void AchievementController::OnRspAchievementInfo(const L2C_AchievementInfo& reply) {
    m_AchievementInfos = reply.Data->Item;
    Remind();
    Game::EventMgr().Fire(AchievementInfoEvent{});
}

void AchievementController::OnRspAchievementGet(const L2C_AchievementGet& reply) {
    if (reply.Data->RetCode != 0) return Logger::LogErrorFormat("OnRspAchievementGet RetCode={0}", reply.Data->RetCode);
    if (!reply.Data->Oitem.empty()) RewardItemWnd::ShowRewards(reply.Data->Oitem);
    for (const Item& item : reply.Data->Item) {
        const auto held = std::ranges::find(m_AchievementInfos, item->Id, [](const Item& one) { return one->Id; });
        if (held == m_AchievementInfos.end())
            m_AchievementInfos.push_back(item);
        else
            *held = item;
    }
    Game::EventMgr().Fire(AchievementGetEvent{});
    Remind();
}

// ---- Chapters

void AchievementController::OnRspChapterRewardInfo(const L2C_ChapterRewardInfo& reply) {
    Chapters.TakeInfo(reply.Data->ChapterItem, reply.Data->ChapterBox);
    Game::EventMgr().Fire(ChapterRewardInfoEvent{});
}

void AchievementController::OnRspChapterRewardHrInfo(const L2C_ChapterRewardHrInfo& reply) {
    NightmareChapters.TakeInfo(reply.Data->ChapterItem, reply.Data->ChapterBox);
    Game::EventMgr().Fire(ChapterRewardInfoEvent{});
}

void AchievementController::OnRspChapterRewardGet(const L2C_ChapterRewardGet& reply) {
    OnTaken(Chapters, *reply.Data, "OnRspChapterRewardGet");
}

void AchievementController::OnRspChapterRewardHrGet(const L2C_ChapterRewardHrGet& reply) {
    OnTaken(NightmareChapters, *reply.Data, "OnRspChapterRewardHrGet");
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
