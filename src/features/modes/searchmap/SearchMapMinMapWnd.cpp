#include "features/modes/searchmap/SearchMapMinMapWnd.h"

#include "engine/RectTransform.h"
#include "engine/ui/Pointer.h"
#include "rules/Player.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"
#include "ui/items/ItemBox.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SearchMapMinMapWnd, WindowBase>();

void SearchMapMinMapWnd::AfterInit() {
    constexpr int kZoom = 1212, kLargest = 31039, kSmallest = 31040;
    bgRect = Find("bg", Find("mask"))->Rect();
    posRect = Find("pos", bgRect->node())->Rect();
    initMapSize = bgRect->Size();
    const std::string zoom = CommonHelper::GetMessyBase(kZoom, "1.5,3");
    eachSizeLv = std::strtof(zoom.c_str(), nullptr);
    maxSizeNum = std::atoi(zoom.c_str() + zoom.find(',') + 1);
    for (const char* name : {"bgmask", "Button_close"}) RegisterEventClick(name, [this] { Close(); });
    RegisterEventClick("Add_Btn", [this] { Zoom(1); });
    RegisterEventClick("Less_Btn", [this] { Zoom(-1); });
    RegisterEventClick("Add_Btn_null", [] { TipsWnd::ShowText(kLargest); });
    RegisterEventClick("Less_Btn_null", [] { TipsWnd::ShowText(kSmallest); });
    RegisterEventClick("Button_CurPos", [this] { RefreshPos(curPos.x, curPos.y); });
    RegisterEventClickDrag(bgRect->node(),
                           [this](engine::PointerEvent& event) { SetBgPos(bgRect->AnchoredPosition() + event.delta); });
    ShowZoom();
}

void SearchMapMinMapWnd::AfterShow() {
    const auto* skin = Features::PlayerSkin();
    SetIcon("HeadIcon", EIconType::Unit, skin ? skin->icon : "");
    RefreshPos(curPos.x, curPos.y);
}

void SearchMapMinMapWnd::SetCurPos(engine::Vec3 pos) {
    curPos = pos;
    if (IsInited()) RefreshPos(pos.x, pos.y);
}

// Marks this place and moves it into view. The map is the square in the middle of the picture.
void SearchMapMinMapWnd::RefreshPos(float x, float y) {
    const auto [width, height] = initMapSize;
    const engine::Vec2 marker = posRect->Size();
    const float unit = height / 100, scale = bgRect->node()->LocalScale().x;
    const engine::Vec2 place{std::clamp((width - height) / 2 + unit * x, marker.x / 2, width - marker.x / 2),
                             std::clamp(unit * y, 0.f, height - marker.y)};
    posRect->SetAnchoredPosition(place);
    SetBgPos({width / 2 - place.x * scale, height / 2 - place.y * scale});
}

// Moves the picture, which always fills its frame.
void SearchMapMinMapWnd::SetBgPos(engine::Vec2 place) {
    const float larger = bgRect->node()->LocalScale().x - 1;
    bgRect->SetAnchoredPosition(
        {std::clamp(place.x, -initMapSize.x * larger, 0.f), std::clamp(place.y, -initMapSize.y * larger, 0.f)});
}

void SearchMapMinMapWnd::Zoom(int step) {
    curSizeLv = std::clamp(curSizeLv + step, 0, maxSizeNum);
    const float scale = std::pow(eachSizeLv, static_cast<float>(curSizeLv));
    bgRect->node()->SetLocalScale({scale, scale, 1});
    ShowZoom();
    RefreshPos(curPos.x, curPos.y);
}

// Greys a zoom button that can go no further; the node over the button tells why.
void SearchMapMinMapWnd::ShowZoom() {
    const bool isLargest = curSizeLv >= maxSizeNum, isSmallest = curSizeLv < 1;
    UIHelper::GreyImage(Find<engine::Image>("Add_Btn"), isLargest);
    UIHelper::GreyImage(Find<engine::Image>("Less_Btn"), isSmallest);
    SetActive("Add_Btn_null", isLargest);
    SetActive("Less_Btn_null", isSmallest);
}

}  // namespace VurHotfixRunTime
