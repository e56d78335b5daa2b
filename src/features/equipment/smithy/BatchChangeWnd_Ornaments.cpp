#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/equipment/smithy/Ornaments.h"
#include "features/equipment/smithy/PieceCells.h"
#include "features/followers/RetinueEvent.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "tables/catalogue/DarkGolden.h"
#include "ui/Window.h"
#include "ui/lists/AttributeRows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BatchChangeWnd_Ornaments, WindowBase>();

void BatchChangeWnd_Ornaments::InitData(const PiecePlace& ornament, int64_t owner) {
    mPlace = ornament;
    mOwner = owner;
}

void BatchChangeWnd_Ornaments::AfterInit() {
    constexpr int kRules = 980;
    mList.Use(Find("EquipElem"));
    mList.SayWhenEmpty(Find("NoItem"));
    mList.OnClick([this](ItemBox& box) { Choose(box.ItemData); });
    mList.OnHold(0.4f, [this](ItemBox& box) { ShowPieceTips(box, mOwner); });
    mList.OnShow([this](ItemBox& box) {
        const auto place = PlaceOf(*box.ItemData);
        box.Mark(EItemMark::Worn, place && place->bagTag != Msg::BagTag::Box);
        box.Mark(EItemMark::Picked, box.ItemData == mOrnament);
    });
    mChosenCell.InitElem(Find("Item", Find("Bg")));
    mResults.Use(Find("AtrriPart2"));
    mResults.OnSelect([this](int64_t) { UIHelper::GreyImage(Find<engine::Image>("Button_Replace"), false); });
    mCost.Use(Find("Cost"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    engine::Node* lines = Find("NowObj");
    for (size_t line = 0; lines && line < lines->ChildCount(); ++line)
        RegisterEventClick(lines->Child(line), [this, line] { OnLockBtn(static_cast<int>(line)); });
    RegisterEventClick("Button_BatchChange", [this] { OnBatchChange(); });
    RegisterEventClick("Button_Replace", [this] { OnReplace(); });
    RegisterEventClick("ResInfo", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
    RegisterEventClick("Close", [this] { Close(); });
}

void BatchChangeWnd_Ornaments::AfterShow() {
    Listen<EquipWndEvent::OrnamentBatchWash>(&BatchChangeWnd_Ornaments::OnOrnamentBatchWash);
    Listen<BagWndEvent::BagData>(&BatchChangeWnd_Ornaments::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&BatchChangeWnd_Ornaments::OnChange);
    mChosen.Follow([this] { return std::vector{mOrnament}; }, &mPlace);
    Listen<RetinueEvent::RetinueUpdateEvent>(&BatchChangeWnd_Ornaments::OnChange);
    SetActive("Message", false);
    RefreshOrnamentsList();
    Choose(mOrnament);
}

void BatchChangeWnd_Ornaments::BeforeClose() {
    mShowing.Clear();
    mList.Clear();
    mResults.Clear();
    mCost.Hide();
    mOrnament = nullptr;
    m_Data = nullptr;
}

void BatchChangeWnd_Ornaments::Update(float) {
    if (!mShowing.IsEmpty() || !std::exchange(mIsStale, false)) return;  // waits while new results appear
    RefreshOrnamentsList();
    const bool isThere = mOrnament && PlaceOf(*mOrnament) == mPlace;
    isThere ? ShowOrnament() : Choose(mOrnament);
}

// ---- The chosen ornament

void BatchChangeWnd_Ornaments::RefreshOrnamentsList() {
    auto ornaments = PiecesOf(mOwner);
    std::ranges::move(PiecesIn(Msg::BagTag::Box), std::back_inserter(ornaments));
    std::erase_if(ornaments, [](const Item& piece) { return !piece->Item->OrnamentData; });
    const auto same =
        std::ranges::find_if(ornaments, [this](const Item& ornament) { return PlaceOf(*ornament) == mPlace; });
    mOrnament = same != ornaments.end() ? *same : ornaments.empty() ? nullptr : ornaments.front();
    mList.SetWearerLevel(LevelOf(mOwner));
    mList.Show(std::move(ornaments), ItemList::kFullRows);
}

// Chooses an ornament, and asks the server for its results and locks.
void BatchChangeWnd_Ornaments::Choose(const Item& ornament) {
    mOrnament = ornament;
    mPlace = ornament ? PlaceOf(*ornament) : std::nullopt;
    m_Data = nullptr;
    mList.Refresh();
    ShowOrnament();
    NewAtrriList();
    if (mPlace) Game::Get<EquipController>().ReqOrnamentBatchInfo(*mPlace);
}

bool BatchChangeWnd_Ornaments::AskUnlessKnown() {
    if (mPlace && !m_Data) Game::Get<EquipController>().ReqOrnamentBatchInfo(*mPlace);
    return mPlace && m_Data;
}

void BatchChangeWnd_Ornaments::ShowOrnament() {
    for (const char* part : {"Item", "Wash", "WashBtn"}) SetActive(part, mOrnament != nullptr);
    SetText("NameText", mOrnament ? EquipName(*mOrnament, mOrnament->StrengthenLevel) : "");
    if (!mOrnament) return;
    mChosenCell.RefreshByData(mOrnament);
    ShowOrnamentLines(Find("NowObj"), AttributeRows(mOrnament->Item->OrnamentData->OAttr));
    ShowLocks();
}

// Returns for each of the ornament's lines whether it is locked; the answer may leave out unlocked ones.
std::vector<bool> BatchChangeWnd_Ornaments::Locks() const {
    std::vector<bool> locks = m_Data ? m_Data->Lock : std::vector<bool>();
    locks.resize(mOrnament ? AttributeRows(mOrnament->Item->OrnamentData->OAttr).size() : 0);
    return locks;
}

// Shows which lines are locked, and the price, which rises with every lock up to the last price in the table.
void BatchChangeWnd_Ornaments::ShowLocks() {
    const std::vector<bool> locks = Locks();
    engine::Node* lines = Find("NowObj");
    for (size_t line = 0; lines && line < lines->ChildCount(); ++line) {
        const bool isLocked = line < locks.size() && locks[line];
        SetActive("LockOn", isLocked, lines->Child(line));
        SetActive("Unlock", !isLocked, lines->Child(line));
    }
    const auto* row = EquipRow::Find(mOrnament->ID(), mOrnament->Quality).Ornament();
    if (!row || row->BatchWashCost.Cost.empty()) return mCost.Hide();
    const auto& prices = row->BatchWashCost.Cost;
    const auto locked = static_cast<size_t>(std::ranges::count(locks, true));
    const auto& price = prices[std::min(locked, prices.size() - 1)];
    mPrice = price.Num;
    mCost.Show(price.ID, price.Num);
}

// ---- The results of washing

void BatchChangeWnd_Ornaments::NewAtrriList() {
    std::vector<std::shared_ptr<Msg::BatchAttr>> results;
    if (m_Data) results = m_Data->BAttr;
    mResults.Deselect();
    mResults.Fill(results, [this](engine::Node* row, const Msg::BatchAttr& result) {
        ShowOrnamentLines(Find("Lines", row), AttributeRows(result.NAttr));
    });
    SetActive("NoResult", results.empty());
    UIHelper::GreyImage(Find<engine::Image>("Button_Replace"), true);
}

void BatchChangeWnd_Ornaments::OnOrnamentBatchWash(const EquipWndEvent::OrnamentBatchWash& event) {
    const Msg::L2C_OrnamentBatchWash& reply = *event.m_Data;
    const bool isWorn = mPlace && mPlace->bagTag != Msg::BagTag::Box;
    if (!mPlace || reply.SrcIdx != mPlace->index || isWorn != (reply.BagTag == Msg::BagTag::Equipbar)) return;
    using enum Msg::OrnamentWashBatchType;
    if (reply.Type == Wash || reply.Type == Save) mWait.Free();  // a lock's answer says nothing of a wash under way
    m_Data = event.m_Data;
    mShowing.Clear();
    mShowing.Run(ShowResults());
}

// Shows first the locks, then the results, then their effects, each in a frame of its own.
engine::Task<> BatchChangeWnd_Ornaments::ShowResults() {
    constexpr int kWashed = 37;
    const bool isWash = m_Data->Type == Msg::OrnamentWashBatchType::Wash;
    co_await engine::NextFrame();
    ShowLocks();
    co_await engine::NextFrame();
    if (isWash) mResults.Clear();  // the list of new results begins at its top
    NewAtrriList();
    co_await engine::NextFrame();
    for (int result = 0; isWash && result < mResults.Count(); ++result)
        if (engine::Node* row = mResults.Of(result)) mEffects->PlayEffect(kWashed, Find("EffectRoot", row));
}

// ---- Requests

void BatchChangeWnd_Ornaments::OnBatchChange() {
    constexpr int kAllLocked = 979, kLacksItems = 360, kAsk = 977;
    if (!AskUnlessKnown()) return;
    if (std::ranges::count(Locks(), false) == 0) return TipsWnd::ShowText(kAllLocked);
    if (!mCost.IsEnough()) return TipsWnd::ShowText(kLacksItems);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, mPrice),
                              [this, ornament = mOrnament, place = *mPlace] {
                                  const PiecePlace now = FindAgain(*ornament, place).value_or(place);
                                  mWait.Press([&] { Game::Get<EquipController>().ReqOrnamentBatchWash(now); });
                              });
}

void BatchChangeWnd_Ornaments::OnReplace() {
    constexpr int kAsk = 978;
    if (!mPlace || mResults.Selected() == Rows::kNone) return;
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::GetTranslate(kAsk),
        [this, ornament = mOrnament, place = *mPlace, result = static_cast<int>(mResults.Selected())] {
            const PiecePlace now = FindAgain(*ornament, place).value_or(place);
            mWait.Press([&] { Game::Get<EquipController>().ReqOrnamentBatchSave(now, result); });
        });
}

void BatchChangeWnd_Ornaments::OnLockBtn(int line) {
    constexpr int kLock = 975, kUnlock = 976;
    const std::vector<bool> locks = Locks();
    if (!AskUnlessKnown() || line >= std::ssize(locks)) return;
    const bool isLocked = locks[static_cast<size_t>(line)];
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(isLocked ? kUnlock : kLock, mPrice),
                              [ornament = mOrnament, place = *mPlace, line, isLocked] {
                                  const PiecePlace now = FindAgain(*ornament, place).value_or(place);
                                  Game::Get<EquipController>().ReqOrnamentBatchLock(now, line, !isLocked);
                              });
}

}  // namespace VurHotfixRunTime
