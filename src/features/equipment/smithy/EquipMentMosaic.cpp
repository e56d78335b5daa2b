#include "features/equipment/smithy/EquipMentMosaic.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Rules.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/items/GemRows.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentMosaic, WindowBase>();

static const TabPage sPage{"EquipMentMosaic",
                           "EquipMentWnd",
                           1,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 2>,
                            .mark = MarkTab<Build_Bubble::Equip, Build_Child::Subset_1>}};

namespace {

constexpr int kFirstPart = 2;
constexpr int kNoFreeSocket = 93, kNoFittingSocket = 94, kTooFew = 360;  // ids of texts

// Returns whether gems and sockets of this kind are for attack: their gems stand under the first tag.
bool IsForAttack(int kind) {
    constexpr int kKinds[]{2, 4, 5, 6, 9};
    return std::ranges::count(kKinds, kind) != 0;
}

std::string SocketText(int kind) {
    const auto& gems = GemBaseManager::instance().Rows();
    const auto gem = std::ranges::find(gems, kind, &GemBase::gemType);
    const auto gives = gem == gems.end() ? std::vector<AttributeRow>() : GemRows(gem->id);
    return gives.empty() ? "" : engine::Format("<color=#9FB2BF>可镶嵌{0}宝石</color>", gives.front().Name());
}

// Takes one gem of each stack out of tried, as a request may name a stack only once; the rest needs further requests.
std::vector<std::shared_ptr<Msg::InlayData>> TakeOneOfEach(std::map<int, std::shared_ptr<ItemData>>& tried) {
    std::vector<std::shared_ptr<Msg::InlayData>> gems;
    std::set<int64_t> stacks;
    std::erase_if(tried, [&](const auto& one) {
        const int64_t stack = one.second->SysItemSlot->Idx;
        if (!stacks.insert(stack).second) return false;
        Msg::InlayData& inlay = Records::Add(gems);
        inlay.ToIdx = one.first;
        inlay.GemIdx = stack;
        return true;
    });
    return gems;
}

}  // namespace

void EquipMentMosaic::AfterInit() {
    mOwners.Use(
        Find("Owners"),
        [this] {
            mWorn.Show(mOwners.Owner());
            mWorn.Choose(kFirstPart);
        },
        Find("PlayerInfo"));
    mBase.Use(Find("BaseAttri"));
    mExtra.Use(Find("ExtraAttri"));
    mWorn.Use(Find("EquipList"), [this] {
        mPreview.clear();
        Find<engine::ScrollView>("MosaicInfo")->ScrollToTop();
        ShowPiece();
        mGems.Refresh();
    });
    mGems.Use(Find("Gems"));
    mGems.SayWhenEmpty(Find("NoItem"));
    mGems.OnClick([this](ItemBox& box) { OnGem(box); });
    mGems.OnShow([this](ItemBox& box) {
        const auto isIt = [&](const auto& tried) { return tried.second->SysItemSlot == box.ItemData->SysItemSlot; };
        box.Mark(EItemMark::Picked, std::ranges::any_of(mPreview, isIt));
    });
    mTags.emplace(Find("Tab"), [this](auto&) {
        mGems.BeginAnew();
        ShowGems();
    });
    mTags->Select(0);
    for (int socket = 0; socket < kMostSockets; ++socket) {
        engine::Node* row = Find("Gem_" + std::to_string(socket + 1));
        RegisterEventClick(row, [this, socket] { OnSocket(socket); });
        RegisterEventClick(Find("Cancel", row), [this, socket] {
            mPreview.erase(socket);
            ShowPiece();
            mGems.Refresh();
        });
    }
    RegisterEventClick("MosaicBtn", [this] { Mosaic(); });
}

void EquipMentMosaic::AfterShow() {
    Listen<BagWndEvent::EquipGemUpdate>(&EquipMentMosaic::OnEquipGemUpdate);
    Listen<BagWndEvent::GemSynthetic>(&EquipMentMosaic::GemMixCallBack);
    Listen<RetinueEvent::RetinueUpdateEvent>(&EquipMentMosaic::OnChange);
    Listen<OwnedEvent>(&EquipMentMosaic::OnChange);
    mPreview.clear();
    ShowGems();
    mOwners.Show(EquipOwner::kPlayer);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::GemMounting);
}

void EquipMentMosaic::BeforeClose() {
    mPreview.clear();
    mOwners.Clear();
    mWorn.Clear();
    mGems.Clear();
}

void EquipMentMosaic::Update(float) {
    if (!std::exchange(mIsStale, false)) return;
    mOwners.Refresh();
    mWorn.Show(mOwners.Owner());
    RefreshPreview();
    ShowGems();
    ShowPiece();
}

// ---- The piece and its sockets

const Msg::GemInfo* EquipMentMosaic::Socket(int socket) const {
    const Item piece = mWorn.Chosen();
    const auto* sockets = piece ? &piece->Item->EquipData->GemInfo : nullptr;
    return sockets && socket < std::ssize(*sockets) ? (*sockets)[static_cast<size_t>(socket)].get() : nullptr;
}

void EquipMentMosaic::ShowPiece() {
    constexpr int kAllSet = 93, kChoose = 85, kNoSocket = 472;
    const Item piece = mWorn.Chosen();
    SetText("Item_InfoText", piece ? EquipName(*piece) : "");
    ShowAttributes();
    bool isFree = false;
    for (int socket = 0; socket < kMostSockets; ++socket) {
        ShowSocket(socket);
        isFree |= Socket(socket) && Socket(socket)->GemId == 0;
    }
    SetActive("MosaicBtn", !mPreview.empty());
    SetActive("TipsText", piece && mPreview.empty());
    SetText("TipsText", CommonHelper::GetTranslate(!Socket(0) ? kNoSocket : isFree ? kChoose : kAllSet));
}

void EquipMentMosaic::ShowAttributes() {
    const Item piece = mWorn.Chosen();
    const Msg::EquipData none, &data = piece ? *piece->Item->EquipData : none;
    const auto* ornament = piece ? piece->Item->OrnamentData.get() : nullptr;
    const auto show = [this](engine::Node* line, const AttributeRow& row) {
        SetText("AttriText", row.Name(), line);
        SetText("NowLevel", row.Value(), line);
    };
    mBase.Fill(AttributeRows(data.BaseAttr), show);
    mExtra.Fill(AttributeRows(ornament ? ornament->OAttr : data.ExtraAttr), show);
}

void EquipMentMosaic::ShowSocket(int socket) {
    engine::Node* row = Find("Gem_" + std::to_string(socket + 1));
    const Msg::GemInfo* info = Socket(socket);
    SetActive(row, info != nullptr);
    if (!info) return;
    const auto tried = mPreview.find(socket);
    const bool isTried = tried != mPreview.end();
    const auto* gem = GemBaseManager::instance().Find(isTried ? tried->second->ID() : info->GemId);
    const auto* empty = GemImageBaseManager::instance().Find(info->GemType);
    SetIcon("GemIcon", EIconType::Item, gem ? gem->gemBigIcon : empty ? empty->huge_Bg : "", row);
    SetText("GemName", gem ? gem->name : "空孔", row);
    const Msg::GemData* data = isTried ? tried->second->Item->GemData.get() : nullptr;
    const std::vector<std::shared_ptr<Msg::GemAttr>> none;
    SetText("AttriText",
            gem ? GemText(gem->id, isTried ? data ? data->Attrs : none : info->Attrs) : SocketText(info->GemType), row);
    SetActive("Cancel", isTried, row);
}

// ---- Gems to set

void EquipMentMosaic::ShowGems() {
    std::vector<Item> gems;
    for (const auto& slot : Game::Get<ItemSysCountController>().GetItemOfBagtype(Msg::SysItemBagTag::Gem)) {
        const Item gem = ItemData::Spawn();
        gem->Init(slot);
        if (IsForAttack(gem->SubType()) == (mTags->GetSelectTagIndex() == 0)) gems.push_back(gem);
    }
    std::ranges::stable_sort(gems, std::greater(), [](const Item& gem) { return gem->Level; });
    mGems.Show(std::move(gems), ItemList::kFullRows);
}

// Keeps a tried gem only while its stack has enough gems and its socket is free.
void EquipMentMosaic::RefreshPreview() {
    for (auto& [socket, gem] : std::exchange(mPreview, {})) {
        const auto left = Game::Get<ItemSysCountController>().StackOf(*gem);
        if (!left || !Socket(socket) || Socket(socket)->GemId || !HasGemLeft(*left)) continue;
        mPreview[socket] = ItemData::Spawn();
        mPreview[socket]->Init(left);
    }
}

// Returns whether the stack has more gems than the player tries in sockets.
bool EquipMentMosaic::HasGemLeft(const Msg::SysItemSlot& stack) const {
    return std::ranges::count(mPreview, stack.Idx, [](const auto& tried) { return tried.second->SysItemSlot->Idx; }) <
           std::max(stack.Count, 1);
}

void EquipMentMosaic::OnGem(ItemBox& box) {
    const Item gem = box.ItemData;
    TipsHelper::ShowGemMixTips(box.ItemGo.get(), gem, OpenBuildingType::Equip, [this, gem] { SetPreviewGem(gem); });
}

// Tries the gem in the first free socket of its kind.
void EquipMentMosaic::SetPreviewGem(const Item& gem) {
    const auto* row = GemBaseManager::instance().Find(gem->ID());
    if (!mWorn.Chosen() || !row) return;
    bool isFree = false;
    for (int socket = 0; socket < kMostSockets; ++socket) {
        const Msg::GemInfo* info = Socket(socket);
        if (!info || info->GemId || mPreview.contains(socket)) continue;
        isFree = true;
        if (info->GemType != row->gemType) continue;
        const auto held = Game::Get<ItemSysCountController>().StackOf(*gem);
        if (!held || !HasGemLeft(*held)) return TipsWnd::ShowText(kTooFew);
        mPreview[socket] = gem;
        ShowPiece();
        return mGems.Refresh();
    }
    TipsWnd::ShowText(isFree ? kNoFittingSocket : kNoFreeSocket);
}

void EquipMentMosaic::Mosaic() {
    const Item piece = mWorn.Chosen();
    const auto place = piece ? PlaceOf(*piece) : std::nullopt;
    if (!place || mPreview.empty()) return;
    mWait.Press([&] {
        mIsRemoving = false;
        for (auto left = mPreview; !left.empty();)
            if (!Game::Get<EquipController>().ReqEquipInlay(*place, TakeOneOfEach(left))) return;
    });
}

// ---- Gems that are set

void EquipMentMosaic::OnSocket(int socket) {
    const Msg::GemInfo* info = Socket(socket);
    if (!info || mPreview.contains(socket)) return;
    if (!info->GemId) {  // an empty socket: shows the gems that fit
        mTags->Select(IsForAttack(info->GemType) ? 0 : 1);
        mGems.BeginAnew();
        return ShowGems();
    }
    const Item gem = ItemData::Spawn();
    gem->Init(info->GemId);
    const auto& sockets = mWorn.Chosen()->Item->EquipData->GemInfo;
    TipsHelper::ShowEquipGemTips(Find("Gem_" + std::to_string(socket + 1)), gem, OpenBuildingType::Bag,
                                 sockets[static_cast<size_t>(socket)], [this, socket] { Unload(socket); });
}

void EquipMentMosaic::Unload(int socket) {
    constexpr int kAsk = 83, kLacksItems = 84;
    const Msg::GemInfo* info = Socket(socket);
    const auto* gem = info ? GemBaseManager::instance().Find(info->GemId) : nullptr;
    if (!gem) return;
    const auto remove = [this, socket, piece = mWorn.Chosen(), cost = gem->removeGemCost] {
        const auto place = PlaceOf(*piece);
        if (!place) return;
        if (!Rules::IsEnough(cost.ID, cost.Num)) return TipsWnd::ShowText(kLacksItems);
        mWait.Press([&] {
            mIsRemoving = true;
            Game::Get<EquipController>().ReqEqiupRemoveGem(*place, socket);
        });
    };
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, gem->removeGemCost.Num, gem->name), remove);
}

void EquipMentMosaic::OnEquipGemUpdate() {
    constexpr int kSet = 584, kRemoved = 12123;
    TipsWnd::ShowText(std::exchange(mIsRemoving, false) ? kRemoved : kSet);
    mWait.Free();
    mPreview.clear();
    OnChange();
}

void EquipMentMosaic::GemMixCallBack() {
    constexpr int kMixed = 656;
    TipsWnd::ShowText(kMixed);
    OnChange();
}

}  // namespace VurHotfixRunTime
