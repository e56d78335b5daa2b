#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class PVEGameBuilder;

// Shows the whole floor, to look around in and to choose where to go on. A special item uncovers
// all of it and lets the party jump to any room.
class MiniMapWnd final : public WindowBase {
public:
    // Sets the scene whose floor is shown. known: the small map, which knows the walked roads, or null.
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
    bool mTransferState = false;  // true: the player picks a room to jump to
    int SelectID = -1;
    std::shared_ptr<const void> mQuestion;  // the question on the screen; closes with the map
};

}  // namespace VurHotfixRunTime
