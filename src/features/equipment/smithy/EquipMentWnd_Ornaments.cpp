#include "features/equipment/smithy/EquipMentWnd_Ornaments.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/equipment/PutOn.h"
#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"
#include "features/equipment/smithy/OrnamentMaterials.h"
#include "features/equipment/smithy/Ornaments.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/OrnamentGrowth.h"
#include "tables/catalogue/DarkGolden.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/AttributeRows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_Ornaments, WindowBase>();

static const TabPage sPage{
    "EquipMentWnd_Ornaments", "EquipMentWnd", 3, {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 6>}};

void EquipMentWnd_Ornaments::AfterInit() {
    mOwners.Use(Find("Owners"), [this] {
        MaterialOpenOrClose(false);                                        // the materials would hide the ornaments
        if (mPlace && mPlace->bagTag != Msg::BagTag::Box) mPlace.reset();  // forgets a piece of the former owner
        Refresh();
    });
    mWorn.Use(Find("Ornaments"), [this](int part) {
        if (const Item worn = mWorn.At(part)) Select(worn);
    });
    mWorn.OnHold([this](ItemBox& box) { ShowTips(box); });
    mList.Use(Find("OrnamentList"));
    mList.SayWhenEmpty(Find("NoItem"));
    mList.OnClick([this](ItemBox& box) { Select(box.ItemData); });
    mList.OnHold(0.4f, [this](ItemBox& box) { ShowTips(box); });
    mList.OnShow([this](ItemBox& box) { box.Mark(EItemMark::Picked, box.ItemData == mOrnament); });
    mTarget.InitElem(Find("TargetItem"));
    mCost.Use(Find("Cost"));
    mFunction.emplace(Find("Function"), [this](auto&) { RefreshByFunction(); });
    mEffects = AddComponent<WndPlayEffectComponent>();
    BindButtons();
}

void EquipMentWnd_Ornaments::BindButtons() {
    RegisterEventClick("Button_AddItem", [this] { MaterialOpenOrClose(true); });
    RegisterEventClick("Button_Return", [this] { MaterialOpenOrClose(false); });
    RegisterEventClick("Button_Change", [this] { OnChangeBtn(); });
    RegisterEventClick("Button_Keep", [this] { OnKeepBtn(); });
    RegisterEventClick("Button_BatchChange", [this] {
        if (mPlace) Game::WindowsMgr().ShowWindow<BatchChangeWnd_Ornaments>(*mPlace, mOwners.Owner());
    });
}

void EquipMentWnd_Ornaments::InitSubWindow() {
    mMaterials = CreateChildWindow<OrnamentMaterials>(Find("Choice"), Find("AddMaterial"));
    mMaterials->OnPick([this](int64_t experience) { ShowExperience(experience); });
}

void EquipMentWnd_Ornaments::AfterShow() {
    Listen<BagWndEvent::BagData>(&EquipMentWnd_Ornaments::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentWnd_Ornaments::OnChange);
    mChosen.Follow([this] { return std::vector{mOrnament}; }, &mPlace);
    Listen<RetinueEvent::RetinueUpdateEvent>(&EquipMentWnd_Ornaments::OnChange);
    Listen<EquipWndEvent::OrnamentsIntensify>(&EquipMentWnd_Ornaments::OnOrnamentsIntensify);
    Listen<EquipWndEvent::OrnamentsWash>(&EquipMentWnd_Ornaments::OnOrnamentsWash);
    mPlace.reset();
    mFunction->Select(0);
    mOwners.Show(EquipOwner::kPlayer);
    BeginWith(Game::Get<EquipController>().TakeBrought());
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Ornament);
}

void EquipMentWnd_Ornaments::BeforeClose() {
    mMaterials->Close();
    mOwners.Clear();
    mWorn.Clear();
    mList.Clear();
    mCost.Hide();
    mOrnament = nullptr;
}

void EquipMentWnd_Ornaments::Update(float) {
    if (std::exchange(mAreOwnersStale, false)) return mOwners.Refresh();  // the next frame refreshes the ornaments
    if (std::exchange(mIsStale, false)) Refresh();
}

// ---- Choosing an ornament

void EquipMentWnd_Ornaments::BeginWith(const Item& ornament) {
    const auto place = ornament ? PlaceOf(*ornament) : std::nullopt;
    if (!place) return;
    if (place->rid) mOwners.Select(place->rid);
    mPlace = place;
    Refresh();
}

// Lists the ornaments anew. Keeps the chosen ornament, or else chooses one that is worn.
void EquipMentWnd_Ornaments::Refresh() {
    ShowWorn();
    auto ornaments = PiecesIn(Msg::BagTag::Box);
    std::erase_if(ornaments, [](const Item& piece) { return !piece->Item->OrnamentData; });
    auto all = mWorn.Pieces();
    all.insert(all.end(), ornaments.begin(), ornaments.end());
    const auto same =
        std::ranges::find_if(all, [this](const Item& ornament) { return mPlace && PlaceOf(*ornament) == mPlace; });
    mOrnament = same != all.end() ? *same : all.empty() ? nullptr : all.front();
    mList.SetWearerLevel(LevelOf(mOwners.Owner()));
    mList.Show(std::move(ornaments), ItemList::kFullRows);
    Select(mOrnament);
}

void EquipMentWnd_Ornaments::ShowWorn() {
    std::map<int, Item> worn;
    for (const Item& piece : PiecesOf(mOwners.Owner()))
        if (piece->Item->OrnamentData) worn[piece->Part] = piece;
    for (const int part : mWorn.Cells()) mWorn.Lay(part, worn[part]);
}

void EquipMentWnd_Ornaments::Select(const Item& ornament) {
    mOrnament = ornament;
    mPlace = ornament ? PlaceOf(*ornament) : std::nullopt;
    mWorn.Mark(ornament.get());
    mList.Refresh();
    mMaterials->SetOrnament(ornament);
    ShowOrnament();
}

void EquipMentWnd_Ornaments::ShowTips(ItemBox& box) {
    const Item ornament = box.ItemData;
    const int64_t owner = mOwners.Owner();
    EquipCompared compared;
    if (mWorn.CellOf(*ornament) != PieceCells::kNone) {
        compared.putOut = [ornament] { TakeOff(*ornament); };
    } else {
        compared.comparedData = mWorn.At(ornament->Part);
        compared.putOn = [ornament, owner] { PutOn(ornament, owner); };
    }
    TipsHelper::ShowEquipTips(box.ItemGo.get(), ornament, OpenBuildingType::Equip, std::move(compared));
}

// ---- The chosen ornament

const OrnamentsBase* EquipMentWnd_Ornaments::Row() const {
    return mOrnament ? EquipRow::Find(mOrnament->ID(), mOrnament->Quality).Ornament() : nullptr;
}

void EquipMentWnd_Ornaments::ShowOrnament() {
    SetActive("OrnInfo", mOrnament != nullptr);
    SetActive("NoOrnTips", !mOrnament);
    if (!mOrnament) return MaterialOpenOrClose(false);
    mTarget.RefreshByData(mOrnament);
    ShowExperience(0);
    RefreshByFunction();
}

// Shows the ornament's experience; eaten is what the picked materials would add.
void EquipMentWnd_Ornaments::ShowExperience(int64_t eaten) {
    constexpr int kPreview = 995;
    const OrnamentsBase* row = Row();
    if (!row) return;
    const OrnamentGrowth now{mOrnament->StrengthenLevel, mOrnament->Item->OrnamentData->Exp};
    const int64_t step = NeededExperience(*row, now.level), all = now.experience + eaten;
    const int level = GrowthAfter(*row, now, eaten).level;
    SetText("NameText", EquipName(*mOrnament, level));
    ShowRatio(Find<engine::Slider>("Slider_IntensifyExp"), step ? static_cast<double>(now.experience) : 1,
              step ? static_cast<double>(step) : 1);
    ShowRatio(Find<engine::Slider>("Preview"), eaten ? static_cast<double>(all) : 0, static_cast<double>(step));
    SetText("Text_Exp", step == 0 ? "已满级" : CommonHelper::Format(kPreview, all, step));
}

void EquipMentWnd_Ornaments::RefreshByFunction() {
    if (!mOrnament) return;
    SetActive("WashBtn", IsWash());
    if (IsWash()) MaterialOpenOrClose(false);
    ShowOrnamentLines(Find("NowObj"), AttributeRows(mOrnament->Item->OrnamentData->OAttr));
    IsWash() ? RefreshWashData() : RefreshIntensifyData();
}

void EquipMentWnd_Ornaments::RefreshIntensifyData() {
    const OrnamentsBase* row = Row();
    const bool isGrowing = row && mOrnament->StrengthenLevel < row->maxLV;
    SetActive("IntensifyBtn", isGrowing);
    SetActive("NewPart", isGrowing);
    SetActive("LvMax", !isGrowing);
    SetText("NewCaption", "下一级");
    if (isGrowing)
        ShowOrnamentLines(Find("NewObj"), AttributeRows(mOrnament->Item->OrnamentData->OAttr), true);
    else
        MaterialOpenOrClose(false);
}

void EquipMentWnd_Ornaments::RefreshWashData() {
    const auto& washed = mOrnament->Item->OrnamentData->NAttr;
    SetActive("IntensifyBtn", false);
    SetActive("LvMax", false);
    SetActive("NewPart", true);
    SetText("NewCaption", "洗练结果");
    SetActive("Button_Keep", !washed.empty());
    SetActive("Button_BatchChange", washed.empty());
    if (washed.empty())
        ShowUnknownLines(Find("NewObj"), AttributeRows(mOrnament->Item->OrnamentData->OAttr).size());
    else
        ShowOrnamentLines(Find("NewObj"), AttributeRows(washed));
    if (const OrnamentsBase* row = Row()) mCost.Show(row->item.ID, row->item.Num);
}

// Shows the materials in place of the list of ornaments, or the list again.
void EquipMentWnd_Ornaments::MaterialOpenOrClose(bool isOpen) {
    SetActive("SelectEquip", !isOpen);
    SetActive("Button_AddItem", !isOpen);
    SetActive("Button_Return", isOpen);
    if (isOpen == mMaterials->IsVisible()) return;
    isOpen ? mMaterials->Show() : mMaterials->Close();
}

// ---- Requests and their answers

void EquipMentWnd_Ornaments::OnChangeBtn() {
    constexpr int kLacksItems = 994;
    if (!mPlace) return;
    if (!mCost.IsEnough()) return TipsWnd::ShowText(kLacksItems);
    mWait.Press([&] { Game::Get<EquipController>().ReqOrnamentWash(*mPlace); });
}

void EquipMentWnd_Ornaments::OnKeepBtn() {
    constexpr int kAsk = 974;
    if (!mOrnament || !mPlace) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAsk),
                              [this, ornament = mOrnament, before = *mPlace] {
                                  const auto place = FindAgain(*ornament, before);
                                  if (place && !mWait.IsWaiting())  // not during a new wash: its result would be kept
                                      Game::Get<EquipController>().ReqOrnamentWashSave(*place, true);
                              });
}

void EquipMentWnd_Ornaments::OnOrnamentsIntensify(const EquipWndEvent::OrnamentsIntensify& event) {
    constexpr int kFed = 39;
    if (event.RetCode == 0) mEffects->PlayEffect(kFed, Find("EffectRoot"));
}

void EquipMentWnd_Ornaments::OnOrnamentsWash() {
    constexpr int kWashed = 40;
    mWait.Free();
    if (!IsWash()) return;
    for (const auto& line : Find("NewObj")->Children())
        if (line->ActiveSelf()) mEffects->PlayEffect(kWashed, line.get());
}

}  // namespace VurHotfixRunTime
