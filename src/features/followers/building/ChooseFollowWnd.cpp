#include "features/followers/building/ChooseFollowWnd.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/RetinueUnlockWnd.h"
#include "features/guide/GuideTypes.h"
#include "protocol/Bag.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ChooseFollowWnd, WindowBase>();
static const SampleWindow<ChooseFollowWnd> sSample{[] {
    auto offer = std::make_shared<Msg::L2C_RetinueChoiceWindow>();
    offer->RetinueId = {2004, 2006, 2007};
    Game::WindowsMgr().ShowWindow<ChooseFollowWnd>(std::shared_ptr<const Msg::L2C_RetinueChoiceWindow>(offer));
}};

void ChooseFollowWnd::AfterInit() {
    SelectFollows.clear();
    for (const auto& child : Find("Follow")->Children()) {
        const int place = static_cast<int>(SelectFollows.size());
        SelectFollows.push_back({child.get()});
        RegisterEventClick(child.get(), [this, place] { Mark(place); });
    }
    RegisterEventClick("Button_Mid", [this] { OnSend(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void ChooseFollowWnd::AfterShow() {
    Listen<RetinueEvent::RetinueChoiceOptEvent>(&ChooseFollowWnd::OnRetinueChoice);
    SetActive("Button_Close", false);
    Mark(-1);
    ShowOffer();
}

void ChooseFollowWnd::ShowOffer() {
    const auto& offered = mRetinueChoice->RetinueId;
    if (offered.size() > SelectFollows.size())
        Logger::LogErrorFormat("Quantity mismatch :{0}-{1}", offered.size(), SelectFollows.size());
    for (size_t place = 0; place < SelectFollows.size(); ++place) {
        SelectFollow& slot = SelectFollows[place];
        slot = {slot.node, place < offered.size() ? offered[place] : 0};
        SetActive(slot.node, slot.unitId != 0);
        if (!slot.unitId) continue;
        const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(slot.unitId);
        slot.Hold = follower && follower->UnHave();
        const auto* row = UnitBaseManager::instance().Find(slot.unitId);
        SetText("NameText", row ? row->Name : "", slot.node);
        SetText("DescText", row ? row->chooseDesc : "", slot.node);
        ShowOne(Find("TalentType", slot.node), row ? row->followType - 1 : -1);
        if (row)
            CreateUnit(static_cast<uint32_t>(slot.unitId), Find("Scaler", slot.node));
        else
            Logger::LogErrorFormat("UnitBaseManager null ID:{0}", slot.unitId);
    }
}

void ChooseFollowWnd::Mark(int place) {
    mSelectFollow = place;
    for (size_t slot = 0; slot < SelectFollows.size(); ++slot)
        SetActive("Select", static_cast<int>(slot) == place, SelectFollows[slot].node);
}

void ChooseFollowWnd::OnSend() {
    constexpr int kChooseFirst = 31090, kHasHimAlready = 636;  // ids of texts
    if (mSelectFollow < 0) return TipsWnd::ShowText(kChooseFirst);
    if (!SelectFollows[static_cast<size_t>(mSelectFollow)].Hold) return Affirm();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kHasHimAlready), [this] { Affirm(); });
}

void ChooseFollowWnd::Affirm() {
    mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueChoiceOpt(mSelectFollow, mRetinueChoice->ItemId); });
}

void ChooseFollowWnd::OnRetinueChoice(const RetinueEvent::RetinueChoiceOptEvent& event) {
    constexpr int kHired = 634, kHadHim = 635;  // ids of texts
    mWait.Free();
    if (event.RetCode) return SetActive("Button_Close", true);
    if (mSelectFollow >= 0) {
        const SelectFollow chosen = SelectFollows[static_cast<size_t>(mSelectFollow)];
        TipsWnd::ShowText(chosen.Hold ? kHadHim : kHired);
        if (!chosen.Hold) {
            Game::Get<RetinueController>().SetShowRetinue(chosen.unitId);
            auto* presented = Game::WindowsMgr().ShowWindow<RetinueUnlockWnd>(chosen.unitId);
            presented->SetNextGuide(EActionGuideType::CloseChooseFollowWnd);
        }
    }
    Close();
}

}  // namespace VurHotfixRunTime
