#include "features/shops/recharge/RechargeGiftBag.h"

#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/ShortList.h"
#include "ui/lists/UIGridTool.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RechargeGiftBag, WindowBase>();
const TabPage sPage{"RechargeGiftBag", "RechargeWnd", 1};
const SampleWindow<RechargeGiftBag> sSample{[] { return OpenWindow("RechargeWnd", 1); }};

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

// Splits "【精铁x50】【铜币x20000】" into a line for each item.
std::vector<std::string> Contents(const std::string& list) {
    const std::string open = "【", close = "】";
    std::vector<std::string> parts;
    for (size_t begin = list.find(open); begin != std::string::npos; begin = list.find(open, begin + 1)) {
        const size_t end = list.find(close, begin);
        if (end == std::string::npos) break;
        parts.push_back(list.substr(begin, end + close.size() - begin));
    }
    return parts;
}

}  // namespace

void RechargeGiftBag::AfterInit() {
    mGifts.Use(FindByPath("GiftView/Content"), FindByPath("GiftView/Gift"));
    mGifts.OnSelect([](int64_t id) {
        const auto& row = *RechargeGiftBaseManager::instance().Find(static_cast<int>(id));
        Pay({row.id, row.rType, BatchOf(row, row.ItemIcon)});
    });
}

void RechargeGiftBag::AfterShow() {
    Listen<RechargeWndEvent::L2C_RechargeGiftInfoEvent>(&RechargeGiftBag::Refresh);
    Recharge().C2L_RechargeGiftInfo();
    Refresh();
}

void RechargeGiftBag::Refresh() {
    mGifts.Fill(RechargeGiftBaseManager::instance().Rows(), &RechargeGiftBase::id,
                [this](engine::Node* cell, const RechargeGiftBase& row) {
                    const size_t slash = row.picture.find('/');
                    SetPicture("Item", row.picture.substr(0, slash), row.picture.substr(slash + 1), cell);
                    SetText("GiftName_Text", row.title, cell);
                    SetText("GiftPrice_Text", row.price, cell);
                    SetActive("DoubleTips", Recharge().IsFirstGift(row.id), cell);
                    const auto contents = Contents(row.ItemList);
                    engine::Node* lines = Find("Content", Find("DetailView", cell));
                    UIGridTool(lines, Find("DetailInfo", cell))
                        .Fill(contents, [this](engine::Node* line, const std::string& text, int) {
                            SetText("Text", text, line);
                        });
                    ScrollIfTooLong(lines);
                });
}

}  // namespace VurHotfixRunTime
