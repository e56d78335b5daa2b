#include "features/equipment/DGIllustrationWnd.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/DarkGoldenController.h"
#include "features/equipment/smithy/Strengthening.h"
#include "features/equipment/tips/EquipTips.h"
#include "features/guide/GuideController.h"
#include "features/inventory/AskToSell.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DGIllustrationWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_DG",
                                .press = [] { OpenWindow("DGIllustrationWnd"); },
                                .unlock = {{ClientBuildingType::Illustration}},
                                .reminder = Build_Bubble::Illustration}};

void DGIllustrationWnd::AfterInit() {
    mTags.emplace(Find("Tag"), [this](auto&) { TabIndex(mTags->GetSelectTagIndex()); });
    mDGitemView.Use(Find("DGitemView"));
    mDGitemView.OnClick([this](ItemBox& box) {
        DGID = box.ItemData->ID();
        mDGitemView.Refresh();
        RefreshDarkGoldenInfo();
    });
    mDGitemView.OnShow([this](ItemBox& box) {
        const int held = Game::Get<ItemSysCountController>().ItemSysCount(box.ItemData->ID());
        box.SetNumText(std::to_string(held));
        UIHelper::GreyImage(box.Icon.get(), held < 1);
        box.Mark(EItemMark::Picked, box.ItemData->ID() == DGID);
        SetActive("Compound", DarkGoldenController::CanCompose(box.ItemData->ID()), box.ItemGo.get());
    });
    mBaseAttriList.Use(Find("Attributes"));
    mPieces.Use(Find("Pieces"));
    RegisterEventClick("Button_Mix", [this] { Game::Get<DarkGoldenController>().ReqDarkGoldenCompose(DGID); });
    RegisterEventClick("Button_Sell", [this] { SellBtn(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void DGIllustrationWnd::AfterShow() {
    Listen<ItemSysCountUpdateEvent>(&DGIllustrationWnd::OnItemSysCountUpdate);
    TabIndex(DarkGoldenController::kAllParts);
    Alert();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::IllustratedHandbook);
}

void DGIllustrationWnd::BeforeClose() {
    mDGitemView.Clear();
    mPieces.Hide();
    Game::Get<DarkGoldenController>().CloseRemind();
}

void DGIllustrationWnd::TabIndex(int part) {
    mTags->Select(part);
    const auto fragments = Game::Get<DarkGoldenController>().DarkGolden(part);
    DGID = fragments.empty() ? 0 : fragments.front();
    std::vector<ItemList::Item> pieces;
    for (const int id : fragments) {
        pieces.push_back(ItemData::Spawn());
        pieces.back()->Init(id);
    }
    mDGitemView.ShowFromTop(std::move(pieces));
    RefreshDarkGoldenInfo();
}

void DGIllustrationWnd::RefreshDarkGoldenInfo() {
    constexpr int kQuality = 5;
    const auto* item = ItemBaseManager::instance().Find(DGID);
    const auto* composed = DarkGoldenComposeBaseManager::instance().Find(DGID);
    const auto* equip = composed ? DarkGoldenEquipBaseManager::instance().Find(composed->DGequipId, kQuality) : nullptr;
    SetActive("Info", item && equip);
    if (!item || !equip) return;
    SetIcon("itemIcon", EIconType::Item, item->icon);
    SetText("EquipDesc", item->description);
    mPieces.Show(DGID, composed->num);
    ShowEquip(*equip);
}

void DGIllustrationWnd::ShowEquip(const DarkGoldenEquipBase& row) {
    constexpr int kLevel = 233;
    ItemData piece;
    piece.Init(row.id, 1);
    piece.Quality = row.quality;
    SetText("NameText", row.name);
    SetText("levelText", CommonHelper::Format(kLevel, row.levelLimit));
    SetText("AttriText", SpecialSkill(piece, 0, row.Skilldescription));
    mBaseAttriList.Fill(AttributeRanges(EquipRow::Find(row.id, row.quality)),
                        [this](engine::Node* line, const std::pair<std::string, std::string>& range) {
                            SetText("Name", range.first, line);
                            SetText("Value", range.second, line);
                        });
    std::string sources;
    for (const std::string& source : row.Wnd.describe) sources += (sources.empty() ? "" : "\n") + source;
    SetText("DescText", sources);
    for (const char* view : {"SkillView", "WaysView"}) Find<engine::ScrollView>(view)->ScrollToTop();
}

// Marks the tabs of those parts of the body for which a piece can be composed.
void DGIllustrationWnd::Alert() {
    for (int part = 0; part < mTags->Count(); ++part)
        SetDot(mTags->Get(part), Game::Get<DarkGoldenController>().CanComposeAny(part), "Alert");
}

void DGIllustrationWnd::OnItemSysCountUpdate() {
    Alert();
    mDGitemView.Refresh();
}

void DGIllustrationWnd::SellBtn() {
    constexpr int kNothingToSell = 957;
    const int held = Game::Get<ItemSysCountController>().ItemSysCount(DGID);
    if (held < 1) return TipsWnd::ShowText(kNothingToSell);
    const auto fragments = ItemData::Spawn();
    fragments->Init(DGID, held);
    AskHowManyToSell(fragments, [id = DGID](int count) {
        return Game::Get<ItemSysCountController>().ReqItemSysCountSell(id, count);
    });
}

}  // namespace VurHotfixRunTime
