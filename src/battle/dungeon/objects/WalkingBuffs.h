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

// Returns whether the item in this slot of the pack can be used on the way: food and supplies.
bool HasProvision(int slot);
// Returns the playback of an item's use, to be played before its effects; null without data.
BT::BTNodePtr UseOfItem(const Msg::ItemOperData* data);

// Explains what pressure does, once, when nothing else has the player's attention.
void ExplainPressure();

// Plays the effects of hunger, fear and poison on the walking party, and of items against them. The party stops only
// when a member breaks down or excels under pressure.
class WalkingBuffs final : public VurHotfixFramework::EventListener {
public:
    using Reports = PVEBuffReporter::Reports;

    void Start(PartyWalk& walk, UnitGroup& party, CloseupMgr& closeupMgr);
    void Update();
    void Release();

    // HasVirtueOrCrash finds out if a member breaks down or excels, AddDead who dies. Both also search nested reports.
    static bool HasVirtueOrCrash(const Reports& reports);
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
