#pragma once
#include "battle/hud/map/MiniMapView.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The map of a floor before anybody has entered it: every room is known, and its bosses can be looked at.
class AbyssWnd_MiniMap final : public WindowBase {
public:
    void InitData(std::shared_ptr<Msg::MapInfo> map) { m_MapInfo = std::move(map); }
    // The boss whose room was touched, a row of AbyssBossBase; the first one is as if it was. 0: there is none.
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
