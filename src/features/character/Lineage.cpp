#include "features/character/Lineage.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/TransferController.h"
#include "login/LoginEvents.h"
#include "login/roles/CreateRoleWnd.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

using TransferType = SelectTipsWnd_lineage::TransferType;

const auto sStory = Describe<lineageWnd, WindowBase>();
const auto sChoice = Describe<SelectTipsWnd_lineage, WindowBase>();
const auto sPage = Describe<CreateRole_Reincarnation, WindowBase>();
const SampleWindow<SelectTipsWnd_lineage> sSample{101002, 200, SelectTipsWnd_lineage::Callback()};
const SampleWindow<CreateRole_Reincarnation> sPageSample{
    [] { return Game::WindowsMgr().ShowWindow<CreateRoleWnd>(true); }};

constexpr int kLines = 2, kFirstLine = 31128;  // texts

CharacterDataController& Mine() { return Game::Get<CharacterDataController>(); }
TransferController& Lives() { return Game::Get<TransferController>(); }

}  // namespace

// ---- The story

void lineageWnd::AfterInit() {
    mWriter.Init(Find<engine::Text>("Text_Content"));
    RegisterEventClick("Bg", [this] { OnClick(); });
}

void lineageWnd::AfterShow() {
    mStep = 0;
    Tell();
}

void lineageWnd::Tell() { mWriter.StartEffect(CommonHelper::GetTranslate(kFirstLine + mStep)); }

void lineageWnd::OnClick() {
    if (mWriter.IsActive()) return mWriter.End();
    if (mStep + 1 >= kLines) return Decide();
    ++mStep;
    Tell();
}

void lineageWnd::Decide() {
    const auto character = Mine().CharacterData();
    const int lives = character && character->NorAttr ? static_cast<int>(character->NorAttr->TransferCount) : 0;
    const auto& prices = RespawnAttributeBaseManager::instance();
    const auto* price = prices.Find(std::min(lives + 1, static_cast<int>(prices.Size())));
    if (lives == 0 || !price) return Confirm(false);
    const int item = price->cost.ID, count = price->cost.Num;
    Game::WindowsMgr().ShowWindow<SelectTipsWnd_lineage>(
        item, count, SelectTipsWnd_lineage::Callback([this, item, count](TransferType type) {
            if (type == TransferType::Lineage) return Confirm(false);
            WithEnough(item, count, [this] { Confirm(true); });
        }));
}

void lineageWnd::Confirm(bool isBreak) {
    constexpr int kBreak = 13525, kLineage = 31130;  // texts
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::GetTranslate(isBreak ? kBreak : kLineage),
        [this, isBreak] {
            Close();
            if (isBreak)
                Lives().ReqTransferTrigger(Mine().UnitID(), true);
            else
                Game::WindowsMgr().ShowWindow<CreateRoleWnd>(true);
        },
        [this] { Close(); });
}

// ---- The choice

void SelectTipsWnd_lineage::InitData(int costId, int costNum, Callback callback) {
    mCostID = costId;
    mCostNum = costNum;
    mCallback = std::move(callback);
}

void SelectTipsWnd_lineage::AfterInit() {
    mCost.Use(Find("Cost"));
    RegisterEventClick("Button_lineage", [this] { Choose(TransferType::Lineage); });
    RegisterEventClick("Button_Break", [this] { Choose(TransferType::Break); });
    RegisterEventClick("bgmask", [this] { Close(); });
}

void SelectTipsWnd_lineage::Choose(TransferType type) {
    if (mCallback) mCallback(type);
    Close();
}

// ---- The class of the next life

void CreateRole_Reincarnation::AfterInit() {
    mCreateRoles.clear();
    for (const auto& slot : Find("CreateRole")->Children()) {
        const size_t index = mCreateRoles.size();
        mCreateRoles.push_back({slot.get()});
        RegisterEventClick(slot.get(), [this, index] { Select(index); });
    }
    RegisterEventClick("BackBtn", [this] { ParentWindow()->Close(); });
    RegisterEventClick("ReincarnationBtn", [this] { OnReincarnation(); });
}

void CreateRole_Reincarnation::AfterShow() {
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&CreateRole_Reincarnation::OnModify);
    size_t filled = 0;
    for (const CreatingRoleBase& row : CreatingRoleBaseManager::instance().Rows())
        if (row.IfCreating == 0 && filled < mCreateRoles.size())
            mCreateRoles[filled++].RefreshData(row.JobId, row.JobName, *this);
    for (size_t index = 0; index < mCreateRoles.size(); ++index) SetActive(mCreateRoles[index].mItemGo, index < filled);
    SetText("NameText", Mine().Name());
    if (filled) Select(0);
}

// The new life has begun.
void CreateRole_Reincarnation::OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    if (event.Has(Msg::EMdfCharDataFlag::Transfer)) ParentWindow()->Close();
}

void CreateRole_Reincarnation::BeforeClose() {
    for (const auto& role : mCreateRoles) role.SetSelected(false);
}

void CreateRole_Reincarnation::Select(size_t index) {
    for (size_t role = 0; role < mCreateRoles.size(); ++role) mCreateRoles[role].SetSelected(role == index);
    SelectID = mCreateRoles[index].UnitId;
    Game::EventMgr().FireNow(CreateRoleEvent::SlecetRoleEvent{SelectID, 0, false});
}

void CreateRole_Reincarnation::OnReincarnation() {
    constexpr int kNotNow = 13516, kBeginAs = 13517;
    if (!Lives().mCanTransfer) {
        TipsWnd::ShowText(kNotNow);
        return ParentWindow()->Close();
    }
    const auto* unit = UnitBaseManager::instance().Find(SelectID);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kBeginAs, unit ? unit->Name : ""),
                              [id = SelectID] { Lives().ReqTransferTrigger(id, false); });
}

}  // namespace VurHotfixRunTime
