#pragma once
#include "engine/Math.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The whole search map in small, with the place where the player stands. It can be enlarged and dragged.
class SearchMapMinMapWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "DiscoveryMinMap"; }
    void SetCurPos(engine::Vec3 pos);  // in percent of the map

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshPos(float x, float y);
    void SetBgPos(engine::Vec2 place);
    void Zoom(int step);
    void ShowZoom();

    engine::RectTransform *bgRect = nullptr, *posRect = nullptr;
    engine::Vec2 initMapSize;
    engine::Vec3 curPos;
    float eachSizeLv = 1;
    int maxSizeNum = 0, curSizeLv = 0;
};

}  // namespace VurHotfixRunTime
