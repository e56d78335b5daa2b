#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class PVEGameBuilder;

// The whole floor, to look around in and to choose where to go on. With the right item all of it comes to light, and
// the party may jump to any room.
class MiniMapWnd final : public WindowBase {
public:
    // What the small map at the side knows, or none.
    void InitData(const PVEGameBuilder* scene, const MiniMapView* known) {
        mScene = scene;
        mKnown = known;
    }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override {
        mQuestion = nullptr;
        mView.Clear();
    }

private:
    void CentreOnParty();
    void ShowWaysOut();
    void ShowItemCount();
    void ShowButtons();
    void AskToOpen();
    void AskToJump();
    void AskToClose();
    void PickRoom(int roomID);
    void OnOpenMap();
    void OnNotifyOpenMap() { mView.Refresh(); }

    const PVEGameBuilder* mScene = nullptr;
    const MiniMapView* mKnown = nullptr;
    MiniMapView mView;
    WaitButton mSpend;
    bool mTransferState = false;  // a room is to be picked
    int SelectID = -1;
    std::shared_ptr<const void> mQuestion;  // a fight that begins closes it with the map
};

}  // namespace VurHotfixRunTime
