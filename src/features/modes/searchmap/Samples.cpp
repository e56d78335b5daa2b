// Samples of the search map's windows.
#include "clock/HeartBeatController.h"
#include "features/modes/searchmap/SearchMapChooseWnd.h"
#include "features/modes/searchmap/SearchMapMinMapWnd.h"
#include "features/modes/searchmap/SearchMapShopWnd.h"
#include "features/modes/searchmap/SerachMapTradeWnd.h"
#include "framework/Records.h"
#include "protocol/SearchMap.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

using Touch = Msg::L2C_SearchMapTouch;

template <class Window>
void Show(const char* id, const std::function<void(Touch&)>& fill) {
    const auto touch = std::make_shared<Touch>();
    fill(*touch);
    Game::WindowsMgr().ShowWindow<Window>(touch, std::string(id));
}

const SampleWindow<SearchMapChooseWnd> sRiddle{[] {
    Show<SearchMapChooseWnd>("1", [](Touch& touch) {
        for (const int text : {40201, 40202, 40203}) Records::Add(touch.ChooseItem).TranslateId = text;
        touch.ChooseTimeStamp = HeartBeatController::MSecond() + 24'500;
    });
}};
const SampleWindow<SearchMapShopWnd> sShop{[] {
    Show<SearchMapShopWnd>("2", [](Touch& touch) {
        for (const int index : {0, 1, 2}) {
            auto& goods = Records::Add(touch.Goods);
            goods.Idx = index;
            goods.CanBuy = index != 1;
        }
    });
}};
const SampleWindow<SerachMapTradeWnd> sTrade{[] { Show<SerachMapTradeWnd>("3", [](Touch&) {}); }};
const SampleWindow<SearchMapMinMapWnd> sMap{[] {
    Game::WindowsMgr().ShowWindow<SearchMapMinMapWnd>()->SetCurPos({30, 45, 0});
}};

}  // namespace

}  // namespace VurHotfixRunTime
