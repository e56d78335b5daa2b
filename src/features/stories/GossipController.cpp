/*
 * Keeps two sets of story data: the stories of the tavern with their prices, and the one story
 * that may turn up during a run. Requests are only sent here; the handlers in Replies store the
 * answers, fire an event for the windows and, for the tavern, work out the red dot again. The
 * story of a run is led by m_flag, which a push from the server sets and Clear takes back, and
 * which decides whether the button shows and which window opens.
 */
#include "features/stories/GossipController.h"

#include "battle/fight/FightingController.h"
#include "engine/Node.h"
#include "features/remind/RemindController.h"
#include "features/stories/GossipEvents.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/GossipCommands.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
// Asks for the stories at login, so the red dot can be right before the player opens the tavern.
const AtLogin<L2C_StoryListInfoCommand, &GossipController::ReqStoryListInfo> sStoryListInfoAtLogin{46};
}  // namespace

// Handlers store the new state before they fire their event, because listeners may read the
// controller at once. Being nested, the struct can reach its private fields.
struct GossipController::Replies {
    static inline const Handlers sAll{
        On<L2C_StoryListInfoCommand>{[](GossipController& me, const auto& reply) {
            me.m_storyInfos.assign(reply.Info.begin(), reply.Info.end());
            me.m_storyStepCopper = reply.Step1;
            me.m_storyStepGold = reply.Step2;
            me.m_divinationCost = reply.DivinationCost;
            Game::EventMgr().Fire(StoryListInfoEvent{});
            me.CheckBubble();
        }},
        On<L2C_StoryGetCommand>{[](GossipController& me, const std::shared_ptr<Msg::L2C_StoryGet>& reply) {
            if (reply->Info) {  // replaces an old record: a finished story may be bought again
                Records::Remove(me.m_storyInfos, &Msg::StoryInfo::Id, reply->Info->Id);
                me.m_storyInfos.push_back(reply->Info);
            }
            (reply->Flag == 1 ? me.m_storyStepCopper : me.m_storyStepGold) = reply->Step;
            Game::EventMgr().Fire(StoryGetEvent{reply});
            me.CheckBubble();
        }},
        On<L2C_StoryDivinationCommand>{
            [](GossipController& me, const std::shared_ptr<Msg::L2C_StoryDivination>& reply) {
                // The record is replaced where it stands, so the index sent with the event still
                // fits the list. It is -1 if the reply has no story or an unknown one; the new
                // price is stored in either case.
                const int index = reply->Info ? me.IndexOf(reply->Info->Id) : -1;
                if (index >= 0) me.m_storyInfos[static_cast<size_t>(index)] = reply->Info;
                me.m_divinationCost = reply->DivinationCost;
                Game::EventMgr().Fire(StoryDivinationEvent{reply, index});
                me.CheckBubble();
            }},
        On<L2C_StoryTriggerCommand>{[](GossipController& me, const std::shared_ptr<Msg::L2C_StoryTrigger>& push) {
            me.m_flag = push->Flag;
            me.m_id = push->Id;
            // The tavern's own record has to learn of the end too, since IsOpen reads Finish from
            // there.
            if (me.m_flag == Finished)
                Records::Change(me.m_storyInfos, &Msg::StoryInfo::Id, me.m_id,
                                [](auto& story) { story.Finish = true; });
            if (me.m_button) me.m_button->SetActive(me.m_flag != NoStory);
            // The flag is captured by value to compare it later: this may run after a fight, and
            // Clear may have set NoStory by then.
            const auto tell = [&me, flag = me.m_flag] {
                if (me.m_flag == flag) OpenWindow("GossipTipsWnd", true);  // otherwise the run has ended before
            };
            // A story can finish while a fight is still going on, so its window waits for the end
            // of the fight; other news is told at once.
            if (me.m_flag == Finished)
                Game::Get<FightingController>().AfterFight(tell);
            else
                tell();
            Game::EventMgr().Fire(StoryTriggerEvent{push});
        }},
    };
};

void GossipController::Reset() {
    ControllerBase::Reset();
    Clear();
}

// Returns a default cost if none is known, so callers need no null test. The reference may point
// into a stored reply, so it should be read at once and not kept.
const Msg::StoryCost& GossipController::Cost(int kind) const {
    static const Msg::StoryCost sFree;
    const auto* step = StoryStep(kind);
    const auto* cost = kind == Divination ? m_divinationCost.get() : step ? step->Cost.get() : nullptr;
    return cost ? *cost : sFree;
}

void GossipController::ReqStoryListInfo() { SendCommand<C2L_StoryListInfoCommand>(); }
void GossipController::ReqStoryGet(int kind) {
    SendCommand<C2L_StoryGetCommand>([kind](auto& request) { request.Flag = kind; });
}
void GossipController::ReqStoryDivination(int id) {
    SendCommand<C2L_StoryDivinationCommand>([id](auto& request) { request.Id = id; });
}

// ---- Stories in the tavern

bool GossipController::IsOpen(const Msg::StoryInfo& story) { return !story.Flag && !story.Finish; }

// The index holds until the list changes: buying a story again removes its record and adds the new
// one at the end.
int GossipController::IndexOf(int id) const {
    const auto place = Records::Place(m_storyInfos, &Msg::StoryInfo::Id, id);
    return place == m_storyInfos.end() ? -1 : static_cast<int>(place - m_storyInfos.begin());
}

// Sets the red dot if a story or a foretelling is free.
void GossipController::CheckBubble() const {
    // A missing cost counts as free, but a missing step does not, as the next line tests it first.
    // A step with 3 of 3 used up gives no dot even at price 0.
    const auto isFree = [](const auto& cost) { return !cost || cost->ItemNum == 0; };
    const auto isStoryFree = [&](const auto& step) { return step && step->Step < step->Max && isFree(step->Cost); };
    Game::Get<RemindController>().SetSign(
        isStoryFree(m_storyStepCopper) || isStoryFree(m_storyStepGold) || isFree(m_divinationCost),
        Build_Bubble::Tavern, Build_Child::Subset_3);
}

// ---- The story of a run

void GossipController::Trigger() const {
    // Does nothing once the story is finished or if there is none.
    if (m_flag == Running) OpenWindow("GossipTipsWnd", false);
}

// The window hands over its button so that a later push can show or hide it. The state is applied
// at once, since the story may have begun before the window existed; null takes the button back.
void GossipController::BottonState(engine::Node* button) {
    m_button = button;
    if (m_button) m_button->SetActive(m_flag != NoStory);
}

void GossipController::Clear() {
    m_flag = NoStory;
    // The button is hidden before it is forgotten; afterwards nothing here could reach it. The
    // next window has to call BottonState again.
    if (m_button) m_button->SetActive(false);
    m_button = nullptr;
}

}  // namespace VurHotfixRunTime
