#include "features/stories/GossipController.h"

#include "engine/Node.h"
#include "features/stories/GossipEvents.h"
#include "features/remind/RemindController.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/GossipCommands.h"
#include "startup/Logger.h"
#include "startup/Pending.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
const AtLogin<L2C_StoryListInfoCommand, &GossipController::ReqStoryListInfo> sStoryListInfoAtLogin{46};
}  // namespace

struct GossipController::Replies {
    static inline const OnCommand<&GossipController::OnRspStoryListInfo> sListInfo;
    static inline const OnCommand<&GossipController::OnRspStoryGet> sGet;
    static inline const OnCommand<&GossipController::OnRspStoryDivination> sDivination;
    static inline const OnCommand<&GossipController::OnRspStoryTrigger> sTrigger;
};

void GossipController::Reset() {
    ControllerBase::Reset();
    Clear();
}

void GossipController::ReqStoryListInfo() { SendCommand<C2L_StoryListInfoCommand>(); }
void GossipController::ReqStoryGet(int kind) {
    SendCommand<C2L_StoryGetCommand>([kind](auto& request) { request.Flag = kind; });
}
void GossipController::ReqStoryDivination(int id) {
    SendCommand<C2L_StoryDivinationCommand>([id](auto& request) { request.Id = id; });
}

// ---- The tavern

int GossipController::IndexOf(int id) const {
    const auto found = std::ranges::find(m_storyInfos, id, [](const auto& story) { return story->Id; });
    return found == m_storyInfos.end() ? -1 : static_cast<int>(found - m_storyInfos.begin());
}

void GossipController::OnRspStoryListInfo(const L2C_StoryListInfoCommand& reply) {
    m_storyInfos = reply.Data->Info;
    m_storyStepCopper = reply.Data->Step1;
    m_storyStepGold = reply.Data->Step2;
    m_divinationCost = reply.Data->DivinationCost;
    Game::EventMgr().Fire(StoryListInfoEvent{});
    CheckBubble();
}

void GossipController::OnRspStoryGet(const L2C_StoryGetCommand& reply) {
    const Msg::L2C_StoryGet& answer = *reply.Data;
    if (answer.RetCode != 0) return Logger::LogErrorFormat("OnRspStoryGet RetCode={0}", answer.RetCode);
    if (answer.Info) m_storyInfos.push_back(answer.Info);
    (answer.Flag == 1 ? m_storyStepCopper : m_storyStepGold) = answer.Step;
    Game::EventMgr().Fire(StoryGetEvent{reply.Data});
    CheckBubble();
}

void GossipController::OnRspStoryDivination(const L2C_StoryDivinationCommand& reply) {
    const Msg::L2C_StoryDivination& answer = *reply.Data;
    if (answer.RetCode != 0) return Logger::LogErrorFormat("OnRspStoryDivination RetCode={0}", answer.RetCode);
    const int index = answer.Info ? IndexOf(answer.Info->Id) : -1;
    if (index >= 0) m_storyInfos[static_cast<size_t>(index)] = answer.Info;
    m_divinationCost = answer.DivinationCost;
    Game::EventMgr().Fire(StoryDivinationEvent{reply.Data, index});
}

// Something in the tavern is free.
void GossipController::CheckBubble() const {
    const auto isFree = [](const std::shared_ptr<Msg::StoryCost>& cost) { return !cost || cost->ItemNum == 0; };
    const auto isStoryFree = [&](const std::shared_ptr<Msg::StoryStep>& step) { return step && isFree(step->Cost); };
    Game::Get<RemindController>().SetSign(
        isStoryFree(m_storyStepCopper) || isStoryFree(m_storyStepGold) || isFree(m_divinationCost),
        Build_Bubble::Tavern, Build_Child::Subset_3);
}

// ---- The run

void GossipController::OnRspStoryTrigger(const L2C_StoryTriggerCommand& push) {
    m_flag = push.Data->Flag;
    m_id = push.Data->Id;
    const int index = IndexOf(m_id);
    if (m_flag == Finished && index >= 0) m_storyInfos[static_cast<size_t>(index)]->Finish = true;
    if (m_button) m_button->SetActive(m_flag != NoStory);
    if (m_flag == Finished) Pending("PveBattleController::IsFighting");  // then not before the fight is over
    OpenWindow("GossipTipsWnd", true);
    Game::EventMgr().Fire(StoryTriggerEvent{push.Data});
}

void GossipController::Trigger() const {
    if (m_flag == Running) OpenWindow("GossipTipsWnd", false);
}

void GossipController::BottonState(engine::Node* button) {
    m_button = button;
    if (m_button) m_button->SetActive(m_flag != NoStory);
}

void GossipController::Clear() {
    m_flag = NoStory;
    if (m_button) m_button->SetActive(false);
    m_button = nullptr;
}

}  // namespace VurHotfixRunTime
