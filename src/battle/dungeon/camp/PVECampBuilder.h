#pragma once
#include "battle/playback/PVEBuffReporter.h"
#include "engine/Node.h"
#include "framework/events/EventListener.h"
#include "ui/shared/WaitButton.h"
#include "world/units/UnitTargets.h"

struct SkillBase;

namespace VurHotfixRunTime {

class PreLoader;
class WindowBase;
namespace FightMainBagWndEvent {
struct SelectItemEvent;
}
namespace PveCampCtrlEvents {
struct SrvNotifyOperEvent;
}
namespace PveCampWndEvent {
struct SelectSkillEvent;
}

// Shows the party around its fire. The player picks a camp skill or food, then a target; all members see the result.
class PVECampBuilder final : public VurHotfixFramework::EventListener {
public:
    static void PreLoadRes(PreLoader& preLoader);
    void Init(UnitGroup& party, CloseupMgr& closeupMgr);
    void Start(float x);  // x: where the camera looks
    void SitDown();       // seats all members around the fire, if the party rests
    void Update();
    void Reset();  // ends the rest: the party rises
    void Release();

private:
    void ShowPage();
    void OnSelectSkill(const PveCampWndEvent::SelectSkillEvent& event);
    void OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event);
    void SelectedUnit(const Unit& unit);
    void OnSkillUsed() { mRequest.Free(); }
    void OnOper(const PveCampCtrlEvents::SrvNotifyOperEvent& event);

    engine::Ref<engine::Node> mCampRootGo, mSeats;
    UnitGroup* mUnitGroup = nullptr;
    WindowBase* mPage = nullptr;
    UnitTargets mTargets;
    const SkillBase* mSkillBase = nullptr;  // the skill chosen; null: an item
    int mSlotIndex = 0;
    const WindowBase* mItemCard = nullptr;  // the chosen item's card, shown until a target is touched
    WaitButton mRequest;
    double mNextTouch = 0;  // time until which a second touch on a target is ignored
    PVEBuffReporter mPlayback;
};

}  // namespace VurHotfixRunTime
