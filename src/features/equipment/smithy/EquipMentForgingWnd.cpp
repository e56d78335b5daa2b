#include "features/equipment/smithy/EquipMentForgingWnd.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/equipment/PutOn.h"
#include "features/equipment/smithy/Strengthening.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/Rules.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/AttributeRows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentForgingWnd, WindowBase>();

static const TabPage sPage{"EquipMentForgingWnd",
                           "EquipMentWnd",
                           0,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 1>,
                            .mark = MarkTab<Build_Bubble::Equip, Build_Child::Subset_0>}};

namespace {

constexpr int kFirstPart = 2;  // the part of the body chosen at first: 1 is the weapon, which followers lack

}  // namespace

void EquipMentForgingWnd::AfterInit() {
    mOwners.Use(
        Find("Owners"),
        [this] {
            mPlace.reset();
            mList.BeginAnew();
            if (!IsBag()) mWorn.Choose(kFirstPart);
            Refresh();
        },
        Find("PlayerInfo"));
    mWorn.Use(Find("EquipList"), [this] {
        mList.BeginAnew();
        Find<engine::ScrollView>("Attributes")->ScrollToTop();
        mIsStale = true;
    });
    mList.Use(Find("EquipElem"));
    mList.OnClick([this](ItemBox& box) { IsBag() ? Choose(box.ItemData) : ShowCandidate(box); });
    mList.OnShow([this](ItemBox& box) { box.Mark(EItemMark::Picked, box.ItemData == mPiece); });
    mBigCell.InitElem(Find("EquipItem"));
    mLines.Use(Find("Lines"), Find("Line"));
    mCopper.Use(Find("Copper"));
    mMaterial.Use(Find("Material"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Btn", [this] { OnIntensifyBtn(); });
    RegisterEventClick("EquipItem", [this] {
        if (mPiece) TipsHelper::ShowEquipTips(Find("EquipItem"), mPiece, OpenBuildingType::Equip);
    });
}

void EquipMentForgingWnd::AfterShow() {
    Listen<EquipWndEvent::EquipIntensify>(&EquipMentForgingWnd::OnIntensify);
    Listen<BagWndEvent::BagData>(&EquipMentForgingWnd::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentForgingWnd::OnChange);
    mChosen.Follow([this] { return std::vector{mPiece}; }, &mPlace);
    Listen<RetinueEvent::RetinueUpdateEvent>(&EquipMentForgingWnd::OnChange);
    mOwners.Show(EquipOwner::kBag);
    BeginWith(Game::Get<EquipController>().TakeBrought());
}

void EquipMentForgingWnd::BeforeClose() {
    mHold.reset();
    mOwners.Clear();
    mWorn.Clear();
    mList.Clear();
    mCopper.Hide();
    mMaterial.Hide();
    mPiece = nullptr;
}

void EquipMentForgingWnd::Update(float) {
    if (std::exchange(mAreOwnersStale, false)) return mOwners.Refresh();  // the next frame refreshes the pieces
    if (mIsStale) Refresh();
}

// ---- Choosing a piece

void EquipMentForgingWnd::BeginWith(const Item& piece) {
    const auto place = piece ? PlaceOf(*piece) : std::nullopt;
    if (!place || IsOrnament(*piece)) return;  // this page does not strengthen ornaments
    if (const int64_t owner = OwnerOf(*place); owner != EquipOwner::kBag) {
        mOwners.Select(owner);
        return mWorn.Choose(piece->Part);
    }
    mPiece = piece;
    mPlace = place;
    Refresh();
    const auto& pieces = mList.Items();
    Find<engine::RecyclingList>("EquipElem")
        ->Reveal(static_cast<int>(std::ranges::find(pieces, mPiece) - pieces.begin()));
}

void EquipMentForgingWnd::Refresh() {
    mIsStale = false;
    SetActive("EquipList", !IsBag());
    mList.SetWearerLevel(LevelOf(mOwners.Owner()));
    mList.SayWhenEmpty(IsBag() ? Find("NoItem") : nullptr);
    IsBag() ? ShowBag() : ShowWorn();
    ShowPiece();
}

void EquipMentForgingWnd::ShowBag() {
    auto pieces = PiecesForTheSmith(EquipOwner::kBag);
    const auto same = std::ranges::find_if(pieces, [&](const Item& piece) {
        return mPiece && mPlace && piece->ID() == mPiece->ID() && PlaceOf(*piece) == mPlace;
    });
    const auto wearable =
        std::ranges::find_if(pieces, [](const Item& piece) { return Rules::MayWear(piece->ID(), piece->Quality); });
    const auto chosen = same != pieces.end() ? same : wearable != pieces.end() ? wearable : pieces.begin();
    mPiece = chosen != pieces.end() ? *chosen : nullptr;
    mPlace = mPiece ? PlaceOf(*mPiece) : std::nullopt;
    mList.Show(std::move(pieces), ItemList::kFullRows);
}

void EquipMentForgingWnd::ShowWorn() {
    mWorn.Show(mOwners.Owner());
    mPiece = mWorn.Chosen();
    auto pieces = PiecesIn(Msg::BagTag::Box);
    std::erase_if(pieces, [&](const Item& piece) { return piece->Part != mWorn.Part(); });
    std::ranges::stable_sort(pieces, std::greater(),
                             [](const Item& piece) { return std::pair(piece->Quality, piece->Level); });
    mList.Show(std::move(pieces), ItemList::kFullRows);
}

void EquipMentForgingWnd::Choose(const Item& piece) {
    mPiece = piece;
    mPlace = PlaceOf(*piece);
    mEffects->ClearItemEffect(Find("EffectRoot"));  // ends the running effect, which then shows its result's text
    mEffects->ClearAllEffect();
    mList.Refresh();
    Find<engine::ScrollView>("Attributes")->ScrollToTop();
    ShowPiece();
}

void EquipMentForgingWnd::ShowCandidate(ItemBox& box) {
    EquipCompared compared;
    compared.comparedData = mPiece;
    compared.putOn = [piece = box.ItemData, owner = mOwners.Owner()] { PutOn(piece, owner); };
    TipsHelper::ShowEquipTips(box.ItemGo.get(), box.ItemData, OpenBuildingType::Equip, std::move(compared));
}

// ---- The chosen piece

void EquipMentForgingWnd::ShowPiece() {
    constexpr int kAfterwards = 436, kHighest = 430;
    const bool isStrengthened = mPiece && !IsOrnament(*mPiece);
    SetActive("EquipItem", IsBag() && mPiece);
    SetActive("ForgingInfo", isStrengthened);
    SetActive("OrnamentText", mPiece && !isStrengthened);
    SetText("Item_InfoText", mPiece ? EquipName(*mPiece) : "");
    SetText("FightingText", isStrengthened ? engine::Format("战力 {0}", mPiece->Item->EquipData->FightVal) : "");
    if (mPiece && IsBag()) mBigCell.RefreshByData(mPiece);
    if (!isStrengthened) return;

    const auto steps = Strengthening::Of(*mPiece);
    const auto* costs = steps.Next(mPiece->StrengthenLevel);
    const auto show = [&](CostLine& line, size_t index) {
        costs&& index < costs->size() ? line.Show((*costs)[index].itemId, (*costs)[index].count) : line.Hide();
    };
    show(mCopper, 0);
    show(mMaterial, 1);
    SetActive("Btn", costs != nullptr);
    SetText("Text", CommonHelper::GetTranslate(costs ? kAfterwards : kHighest), Find("Caption"));
    const int level = mPiece->StrengthenLevel;
    SetActive("ExtraTipsText", costs && steps.extraEvery > 0 && (level + 1) % steps.extraEvery == 0);
    ShowAttributes(!costs);
}

void EquipMentForgingWnd::ShowAttributes(bool isHighest) {
    constexpr int kNextLevel = 30033;
    const Msg::EquipData& data = *mPiece->Item->EquipData;
    auto lines = AttributeRows(data.BaseAttr);
    if (isHighest)
        for (AttributeRow& line : lines) line.next = 0;
    for (AttributeRow line : AttributeRows(data.ExtraAttr)) {
        line.next = 0;  // strengthening does not change rolled attributes
        lines.push_back(line);
    }
    mLines.Fill(lines, [this](engine::Node* row, const AttributeRow& line) {
        SetText("Name", line.Name(), row);
        SetText("Now", line.Value(), row);
        const std::string next = line.Next() == line.Value() ? "" : line.Next();  // rounding may make both equal
        SetActive("Arrow", !next.empty(), row);
        SetText("Next", next, row);
    });
    std::string special = SpecialSkill(*mPiece, mPiece->StrengthenLevel);
    if (!special.empty() && !isHighest)
        special += "\n" + SpecialSkill(*mPiece, mPiece->StrengthenLevel + 1, CommonHelper::GetTranslate(kNextLevel));
    SetActive("SpecialText", !special.empty());
    SetText("SpecialText", special);
}

// ---- Strengthening

void EquipMentForgingWnd::OnIntensifyBtn() {
    constexpr int kForAnother = 34;
    if (!mPiece) return;
    if (!IsBag() || Rules::MayWear(mPiece->ID(), mPiece->Quality)) return Strengthen();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kForAnother), [this] { Strengthen(); });
}

// Strengthens the piece. Offers missing materials for sale, but not those of dark-golden pieces.
void EquipMentForgingWnd::Strengthen() {
    constexpr int kLacksMaterial = 35;
    const auto place = mPiece ? PlaceOf(*mPiece) : std::nullopt;
    const auto steps = mPiece ? Strengthening::Of(*mPiece) : Strengthening();
    const auto* costs = place ? steps.Next(mPiece->StrengthenLevel) : nullptr;
    if (!costs || !IsVisible()) return;
    for (const auto& cost : *costs) {
        if (Rules::IsEnough(cost.itemId, cost.count)) continue;
        if (EquipRow::Find(mPiece->ID(), mPiece->Quality).DarkGolden()) return TipsWnd::ShowText(kLacksMaterial);
        return WithEnough(cost.itemId, cost.count, [this] { Strengthen(); });
    }
    if (mWait.Press([&] { Game::Get<EquipController>().ReqEquipIntensify(*place); }))
        mHold = std::make_shared<EquipStatsHold>();
}

void EquipMentForgingWnd::OnIntensify(const EquipWndEvent::EquipIntensify& event) {
    using Result = EquipWndEvent::EquipIntensify;
    constexpr int kStrengthened = 1, kCellFlash = 19;  // ids of effects
    constexpr int kSuccess = 36, kFailure = 37;        // ids of texts
    mWait.Free();
    const auto hold = std::exchange(mHold, nullptr);  // delays showing the new fight value until the effect is over
    if (event.success == Result::kRefused) return;
    mEffects->PlayEffect(kStrengthened, Find("EffectRoot"), [hold, success = event.success](auto*) {
        if (success == Result::kRaised) TipsWnd::ShowText(kSuccess);
        if (success == Result::kFailed) TipsWnd::ShowText(kFailure);
    });
    mEffects->PlayEffect(kCellFlash, IsBag() ? Find("EquipItem") : mWorn.NodeOf(mWorn.Part()));
}

}  // namespace VurHotfixRunTime
