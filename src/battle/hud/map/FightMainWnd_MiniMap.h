#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

class PVEGameBuilder;

// Shows the floor around the party, which stays in the middle, with the ways out of a room. The window asks the scene
// every frame for the party's place.
class FightMainWnd_MiniMap final : public WindowBase {
public:
    void InitData(const PVEGameBuilder* scene) { mPVEBuilder = scene; }
    bool IsLoadAsync() const override { return false; }
    // Returns the room's exits that the player may take now, a bit each; 0 if he doesn't lead, fights or rests.
    static uint32_t WaysOut(const PVEGameBuilder* scene);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;
    void UpdateOneSecond(float time) override;

private:
    void ShowWaysOut();
    void OnPopupMap();
    void OnClearup() { mHasCleared = true; }
    void OnFightingFinish();
    void OpenMap();
    bool IsHeldUp() const;

    const PVEGameBuilder* mPVEBuilder = nullptr;
    std::shared_ptr<const void> mInfo;  // the floor that is drawn
    MiniMapView mView;
    engine::Vec2 mDragPos;
    float mStoodSeconds = 0;  // how long the party has been standing still
    int mCell = 0;
    bool mHasCleared = false;  // whether the party has cleared a map object since it entered this room
    bool mRests = false;
};

}  // namespace VurHotfixRunTime
