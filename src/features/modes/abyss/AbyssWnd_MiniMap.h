#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The map of a floor that nobody has entered yet: it shows every room, and a touch chooses a boss.
class AbyssWnd_MiniMap final : public WindowBase {
public:
    void InitData(std::shared_ptr<Msg::MapInfo> map) { m_MapInfo = std::move(map); }
    // Sets a function that gets the boss of a touched room, a row of AbyssBossBase; it first gets the first boss, or 0.
    void OnClickMap(std::function<void(int bossId)> clicked) { mClicked = std::move(clicked); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowWhole(bool isWhole);
    void ClickRoom(int roomID);
    void TellBoss(int bossId) const {
        if (mClicked) mClicked(bossId);
    }

    std::shared_ptr<Msg::MapInfo> m_MapInfo;
    std::function<void(int bossId)> mClicked;
    MiniMapView mView;
    int SelectID = -1;
};

}  // namespace VurHotfixRunTime
