#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class PVEGameBuilder;
namespace PveBattleCtrlEvents {
struct L2C_OpenMapEvent;
}

// The whole floor, to look around in and to choose where to go on. With the right item all of it comes to light, and
// the party may jump to any room.
class MiniMapWnd final : public WindowBase {
public:
    void InitData(const PVEGameBuilder* scene) { mScene = scene; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mView.Clear(); }

private:
    void CentreOnParty();
    void ShowItemCount();
    void AskToOpen();
    void AskToJump() const;
    void AskToClose();
    void PickRoom(int roomID);
    void OnOpenMap(const PveBattleCtrlEvents::L2C_OpenMapEvent& event);
    void OnNotifyOpenMap() { mView.Refresh(); }

    const PVEGameBuilder* mScene = nullptr;
    MiniMapView mView;
    WaitButton mSpend;
    bool mTransferState = false;  // a room is to be picked
    int SelectID = -1;
};

}  // namespace VurHotfixRunTime
