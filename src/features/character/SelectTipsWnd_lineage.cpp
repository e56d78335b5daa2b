#include "features/character/SelectTipsWnd_lineage.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SelectTipsWnd_lineage, WindowBase>();
static const SampleWindow<SelectTipsWnd_lineage> sSample{101002, 200, SelectTipsWnd_lineage::Callback()};

void SelectTipsWnd_lineage::InitData(int costId, int costNum, Callback callback) {
    mCostID = costId;
    mCostNum = costNum;
    mCallback = std::move(callback);
}

void SelectTipsWnd_lineage::AfterInit() {
    mCost.Use(Find("Cost"));
    RegisterEventClick("Button_lineage", [this] { Choose(TransferType::Lineage); });
    RegisterEventClick("Button_Break", [this] { Choose(TransferType::Break); });
    RegisterEventClick("Button_Cancel", [this] { Choose(TransferType::Neither); });
    RegisterEventClick("bgmask", [this] { Close(); });
}

void SelectTipsWnd_lineage::Choose(TransferType type) {
    if (mCallback) mCallback(type);
    Close();
}

}  // namespace VurHotfixRunTime
