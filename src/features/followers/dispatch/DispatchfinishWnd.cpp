#include "features/followers/dispatch/DispatchfinishWnd.h"

#include "engine/RectTransform.h"
#include "features/followers/RetinueController.h"
#include "features/followers/dispatch/RetinueDispatchController.h"
#include "protocol/RetinueDispatch.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<DispatchfinishWnd, WindowBase>();

RetinueDispatchController& Errands() { return Game::Get<RetinueDispatchController>(); }

}  // namespace

void DispatchfinishWnd::AfterInit() {
    mRewards = ItemBoxes(Find("RewardContent"), Find("Item", Find("RewardContent")));
    mExtra = ItemBoxes(Find("ExtraContent"), Find("Item", Find("ExtraContent")));
    mFollowers.Use(Find("RetinueContent"), Find("PlayerInfoTemplate"));
    RegisterEventClick("Button_Exit", [this] { Close(); });
}

void DispatchfinishWnd::AfterShow() {
    const auto reward = Errands().Reward();
    if (!reward) return;
    constexpr float kPerfectHeight = 590, kHeight = 440;
    engine::RectTransform* board = Find("Bg")->Rect();
    board->SetSize({board->Size().x, reward->IsPerfect ? kPerfectHeight : kHeight});
    SetActive("perfect", reward->IsPerfect);
    SetActive("Success", !reward->IsPerfect);
    SetActive("title2", reward->IsPerfect);
    SetActive("ExtraContent", reward->IsPerfect);
    mRewards.Show(reward->Oitem);
    mExtra.Show(reward->IsPerfect ? reward->Extra : decltype(reward->Extra)());
    const RetinueDispatchData* errand = Errands().GetDispatchInfo(reward->TId);
    mFollowers.Fill(errand ? errand->RetinueList() : std::vector<int64_t>(), std::identity(),
                    [this, exp = reward->Exp](engine::Node* row, int64_t rid) { ShowFollower(row, rid, exp); });
}

// Shows the follower's new experience as a part of what his level needs.
void DispatchfinishWnd::ShowFollower(engine::Node* row, int64_t rid, int exp) {
    mUnits.emplace_back(std::make_unique<UnitItem>(row))->RefreshData(rid);
    SetText("ExpText", engine::Format("+{0}", exp), row);
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(rid);
    const auto* level =
        follower ? RetinueAttributeBaseManager::instance().Find(follower->rid(), follower->LV()) : nullptr;
    ShowRatio(Find<engine::Slider>("Exp", row), exp, level ? level->Exp : 0);
}

void DispatchfinishWnd::BeforeClose() {
    mUnits.clear();
    mRewards.Clear();
    mExtra.Clear();
    if (const auto reward = Errands().Reward()) Errands().RemoveRetinueDispatch(reward->TId);
}

}  // namespace VurHotfixRunTime
