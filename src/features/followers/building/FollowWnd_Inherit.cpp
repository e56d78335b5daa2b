#include "features/followers/building/FollowWnd_Inherit.h"

#include "battle/settlement/LootGrid.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "features/guide/GuideController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

static const auto sType = Describe<FollowWnd_Inherit, WindowBase>();
static const TabPage sPage{"FollowWnd_Inherit", "Building_FollowBuilding", Building_FollowBuilding::Inherit};

static constexpr size_t kLeastCells = 10;

void FollowWnd_Inherit::AfterInit() {
    m_MaterialFollow.Use(Find("FollowView2"));
    m_MainFollowItem.emplace(Find("MainFollowItem"));
    m_SubFollowItem.emplace(Find("SubFollowItem"));
    m_ItemBoxs = ItemBoxes(Find("ItemGrid"));
    mCost.Use(Find("Cost"));
    RegisterEventClick(Find("Tab")->Child(0), [this] { ChangeCostTag(Inheritance::Gold); });
    RegisterEventClick(Find("Tab")->Child(1), [this] { ChangeCostTag(Inheritance::Props); });
    RegisterEventClick("InheritBtn", [this] { OnInheritBtn(); });
    RegisterEventClick("ResInfo", [this] {
        constexpr int kRules = 12108;
        SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
        SetActive("Message", true);
    });
    RegisterEventClick(Find("bgmask", Find("Message")), [this] { SetActive("Message", false); });
}

void FollowWnd_Inherit::AfterShow() {
    Listen<ClickRetinueCompoundEvent>(&FollowWnd_Inherit::RefreshAll);
    Listen<RetinueUpdateEvent>(&FollowWnd_Inherit::OnUpdate);
    Listen<RechargeWndEvent::RechargeInfoEvent>(&FollowWnd_Inherit::RefreshShare);
    SetActive("Message", false);
    RefreshAll();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::FollowInherit);
}

void FollowWnd_Inherit::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    m_Unit = nullptr;
    m_MaterialFollow.Clear();
    mHeads.Dispose();
    m_ItemBoxs.Clear();
}

const RetinueInfo* FollowWnd_Inherit::Receiver() { return Game::Get<RetinueController>().OwnShownRetinue(); }

const RetinueInfo* FollowWnd_Inherit::Giver() const {
    return mGiver ? Game::Get<RetinueController>().GetRetinueInfo(mGiver) : nullptr;
}

// Shows both followers anew after an inheritance, whichever the event names.
void FollowWnd_Inherit::OnUpdate(const RetinueUpdateEvent& event) {
    if (event.Is(Msg::RListType::UpdateRetinueData)) RefreshAll();
}

void FollowWnd_Inherit::RefreshAll() {
    mGiver = 0;
    RefreshRetinueInfo();
    RefreshByMaterialFollow();
    ChangeCostTag(m_CostType);
}

void FollowWnd_Inherit::RefreshRetinueInfo() {
    const RetinueInfo* receiver = Receiver();
    if (m_Unit) DestroyUnit(std::exchange(m_Unit, nullptr));
    if (!receiver) return;
    SetText("NameText", receiver->mUnitBase ? receiver->mUnitBase->Name : "");
    SetText("LvText", engine::Format("Lv{0}", receiver->LV()));
    m_Unit = CreateUnit(static_cast<uint32_t>(receiver->rid()), Find("Scaler"), receiver->mRetinueData->SkinId);
    m_MainFollowItem->RefreshData(receiver->RId());
}

// Lists followers of a higher level than the receiver: only they can give.
void FollowWnd_Inherit::RefreshByMaterialFollow() {
    auto& retinue = Game::Get<RetinueController>();
    const RetinueInfo* receiver = Receiver();
    std::vector<int64_t> givers;
    for (const RetinueInfo* follower : retinue.SortRoster())
        if (receiver && follower->UnHave() && follower->LV() > receiver->LV()) givers.push_back(follower->RId());
    givers.resize(std::max(givers.size(), kLeastCells));
    m_MaterialFollow.Fill(givers, std::identity(), [this](engine::Node* cell, int64_t rid) {
        UnitItem& head = mHeads.Of(cell);
        head.RefreshData(rid);
        head.Mark(EUnitMark::Picked, rid && rid == mGiver);
        RegisterEventClick(cell, [this, rid] { OnFollowSelect(rid); });
    });
}

void FollowWnd_Inherit::OnFollowSelect(int64_t rid) {
    if (!rid || rid == mGiver) return;
    mGiver = rid;
    RefreshByMaterialFollow();
    RefreshResult();
}

void FollowWnd_Inherit::ChangeCostTag(Inheritance::Payment payment) {
    m_CostType = payment;
    for (size_t tab = 0; tab < 2; ++tab)
        SetActive("Image_Page_Active", tab == static_cast<size_t>(payment), Find("Tab")->Child(tab));
    RefreshShare();
}

void FollowWnd_Inherit::RefreshShare() {
    std::array<bool, 4> cards{};
    for (size_t card = 0; card < cards.size(); ++card) cards[card] = Features::IsCardActive(static_cast<int>(card));
    m_Proportion = Inheritance::Share(m_CostType, cards);
    SetActive("MonthCardBg", cards[2]);
    SetActive("ForeverCardBg", cards[3]);
    SetText("Share", engine::Format("{0}%", m_Proportion));
    RefreshResult();
}

// Shows what the inheritance brings and costs.
void FollowWnd_Inherit::RefreshResult() {
    const RetinueInfo *receiver = Receiver(), *giver = Giver();
    const bool isChosen = receiver && giver;
    m_SubFollowItem->RefreshData(isChosen ? mGiver : RetinueController::kNobody);
    for (const char* name : {"InheritBtn", "Cost", "LvUp", "LvDown"}) SetActive(name, isChosen);
    SetActive("Nothing", !isChosen);
    if (!isChosen) return m_ItemBoxs.Clear();
    const Msg::RetinueData& growth = *giver->mRetinueData;
    SetText("LvUp", engine::Format("Lv{0}", Inheritance::LevelAfter(*receiver->mRetinueData, growth, m_Proportion)));
    SetText("LvDown", "Lv1");
    m_ItemBoxs.Show(Inheritance::Returned(growth, m_Proportion));
    const auto price = Inheritance::Price(growth, m_CostType);
    mCost.Show(price.id, price.count);
}

void FollowWnd_Inherit::OnInheritBtn() {
    constexpr int kLacksGold = 996, kLacksProps = 997, kAboveLimit = 13526;  // ids of texts
    const RetinueInfo *receiver = Receiver(), *giver = Giver();
    if (!receiver || !giver) return;
    if (!mCost.IsEnough()) return TipsWnd::ShowText(m_CostType == Inheritance::Gold ? kLacksGold : kLacksProps);
    const int level = Inheritance::LevelAfter(*receiver->mRetinueData, *giver->mRetinueData, m_Proportion);
    if (static_cast<int>(receiver->mRetinueData->LvLimit) >= level) return AskAndSend();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAboveLimit), [this] { AskAndSend(); });
}

// Asks the player, then sends the request for the two followers that the question named.
void FollowWnd_Inherit::AskAndSend() {
    constexpr int kForGold = 998, kForProps = 999;  // ids of texts
    const RetinueInfo *receiver = Receiver(), *giver = Giver();
    if (!receiver || !giver) return;
    const auto price = Inheritance::Price(*giver->mRetinueData, m_CostType);
    const int question = m_CostType == Inheritance::Gold ? kForGold : kForProps;
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::Format(question, price.count),
        [this, to = receiver->RId(), from = mGiver, payment = m_CostType] {
            mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueInherit(to, from, payment); });
        });
}

}  // namespace VurHotfixRunTime
