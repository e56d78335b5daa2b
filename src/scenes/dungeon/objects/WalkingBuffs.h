#pragma once
#include "battle/playback/PVEBuffReporter.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"

namespace Msg {
struct ItemOperData;
struct L2C_NoticeMoveBufferReport;
struct L2C_PveUseItemNotify;
}  // namespace Msg

namespace VurHotfixRunTime {

class PartyWalk;
namespace FightMainBagWndEvent {
struct SelectItemEvent;
}
namespace PveBattleCtrlEvents {
struct SrvNotifyMoveBuffEvent;
struct SrvNotifyUseItemEvent;
}  // namespace PveBattleCtrlEvents

// Whether the item in this slot of the pack can be used on the way: food and supplies.
bool IsForTheWay(int slot);
// Somebody uses an item, to be played before what comes of it; none without data.
BT::BTNodePtr UseOfItem(const Msg::ItemOperData* data);

// What pressure does, once, when nothing else has the player's attention.
void ExplainPressure();

// Hunger, fear and poison while the party walks, and what it does against them. It walks on meanwhile, unless somebody
// breaks down or rises above it: that is for all to see.
class WalkingBuffs final : public VurHotfixFramework::EventListener {
public:
    using Reports = PVEBuffReporter::Reports;

    void Start(PartyWalk& walk, UnitGroup& party, CloseupMgr& closeupMgr);
    void Update();
    void Release();

    // At any depth.
    static bool HaveBreak(const Reports& reports);
    static void AddDead(const Reports& reports, std::vector<int64_t>& dead);

private:
    void OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event);
    void OnUseItem(const PveBattleCtrlEvents::SrvNotifyUseItemEvent& event);
    void OnMoveBuff(const PveBattleCtrlEvents::SrvNotifyMoveBuffEvent& event);
    engine::Task<> Play(Reports buffs, Reports pressureBuffs, BT::BTNodePtr before);
    engine::Task<> RemoveDead(std::vector<int64_t> dead);
    void EndHunger() const;

    PartyWalk* mWalk = nullptr;
    UnitGroup* mParty = nullptr;
    PVEBuffReporter mPlayback;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
