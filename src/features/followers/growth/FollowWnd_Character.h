#pragma once
#include "features/followers/growth/CharacterPreview.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

struct TraitSlot;
class WndPlayEffectComponent;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The traits of the shown follower: the player awakens them, keeps those he likes and changes the others.
class FollowWnd_Character final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnRetinue();
    void RefreshInfo();
    void ShowSlot(engine::Node* cell, const TraitSlot& slot);
    void ShowNature(engine::Node* cell, int place);
    void ShowPrice();
    void CharacterIndex(int place);
    void RefreshAttributeColumn();
    void OnReqRetinueCharacterChange();
    void OnLock(int place);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);

    std::optional<UnitItem> mHead;
    Rows mFollowCharacters, mAttris;
    CostLine mCost;
    CharacterPreview m_CharacterPreview;
    WaitButton mWait;
    WndPlayEffectComponent* WndPlayEffect = nullptr;
    std::map<int, int> mChanging;  // by slot: how many effects play now, which hide the slot's mark
};

}  // namespace VurHotfixRunTime
