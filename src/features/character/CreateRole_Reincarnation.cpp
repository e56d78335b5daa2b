#include "features/character/CreateRole_Reincarnation.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/TransferController.h"
#include "login/LoginEvents.h"
#include "protocol/CreateRole.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CreateRole_Reincarnation, WindowBase>();
const SampleWindow<CreateRole_Reincarnation> sSample{[] { return OpenWindow("CreateRoleWnd", true); }};

CharacterDataController& Character() { return Game::Get<CharacterDataController>(); }
TransferController& Lives() { return Game::Get<TransferController>(); }

}  // namespace

void CreateRole_Reincarnation::AfterInit() {
    mCreateRoles.clear();
    for (const auto& slot : Find("CreateRole")->Children()) {
        const size_t index = mCreateRoles.size();
        mCreateRoles.push_back({slot.get()});
        RegisterEventClick(slot.get(), [this, index] { Select(index); });
    }
    RegisterEventClick("BackBtn", [this] {
        Lives().Decline();
        ParentWindow()->Close();
    });
    RegisterEventClick("ReincarnationBtn", [this] { OnReincarnation(); });
}

void CreateRole_Reincarnation::AfterShow() {
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&CreateRole_Reincarnation::OnModify);
    size_t filled = 0;
    for (const CreatingRoleBase& row : CreatingRoleBaseManager::instance().Rows())
        if (row.IfCreating == 0 && filled < mCreateRoles.size())
            mCreateRoles[filled++].RefreshData(row.JobId, row.JobName, *this);
    for (size_t index = 0; index < mCreateRoles.size(); ++index) SetActive(mCreateRoles[index].mItemGo, index < filled);
    SetText("NameText", engine::PlainWords(Character().Name()));
    if (filled) Select(0);
}

// Closes the window once the new life has begun.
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
