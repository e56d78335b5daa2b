#include "features/character/RoleEquipWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/equipment/PutOn.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/CreateRole.h"
#include "startup/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/PlayerName.h"
#include "ui/shared/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RoleEquipWnd, WindowBase>();

constexpr int kNoName = 839, kTakeThisName = 838, kOddCharacters = 31077;  // texts

CharacterDataController& Mine() { return Game::Get<CharacterDataController>(); }

// Digits, Latin letters and common Chinese characters, which take three bytes.
bool IsPlainName(std::string_view name) {
    for (size_t at = 0; at < name.size(); ++at) {
        const auto byte = [&](size_t ahead) { return static_cast<uint8_t>(name[at + ahead]); };
        if (byte(0) < 0x80) {
            if (!std::isalnum(byte(0))) return false;
            continue;
        }
        if ((byte(0) & 0xF0) != 0xE0 || at + 2 >= name.size()) return false;
        const int character = (byte(0) & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
        if (character < 0x4E00 || character > 0x9FA5) return false;
        at += 2;
    }
    return true;
}

}  // namespace

void RoleEquipWnd::AfterInit() {
    mEquips.Use(Find("Equip"));
    mEquips.OnTouch([this](const WornEquip::Item& piece) { EquipTips(piece); });

    engine::Node* rename = Find("Renamed");
    mNewName = Find<engine::InputField>("NameText", rename);
    mNewName->onEndEdit.Add([this](const std::string& text) {
        const std::string cut = CutName(text);
        if (cut != text) mNewName->SetText(cut);
    });
    RegisterEventClick("Renamed_Button", [this] { OpenRename(true); });
    RegisterEventClick(Find("RandomBtn", rename), [this] { OnRenameAffirm(); });
    OnPressOutside(rename, [this] {
        if (!BoxWnd::Open()) OpenRename(false);  // a question about the name leaves it there
    });
}

void RoleEquipWnd::AfterShow() {
    Listen<CharacterDataCtrlEvents::ChangeNameEvent>(&RoleEquipWnd::OnChangeName);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&RoleEquipWnd::OnModify);
    Listen<BagWndEvent::BagUpdateData>(&RoleEquipWnd::RefreshRole);
    Listen<BagWndEvent::BagData>(&RoleEquipWnd::RefreshRole);
    RefreshDate();
}

void RoleEquipWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
    mEquips.Clear();
    OpenRename(false);
}

void RoleEquipWnd::OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    RefreshRole();
    if (event.Has(Msg::EMdfCharDataFlag::Skin)) CreateUnit();
}

void RoleEquipWnd::RefreshDate() {
    RefreshRole();
    CreateUnit();
}

void RoleEquipWnd::RefreshRole() {
    engine::Node* names = Find("NamePart");
    SetActive("Inheritor_Bg", Mine().IsTransfer(), names);
    SetText("NameText", Mine().Name(), names);
    SetText("LevelText", engine::Format("Lv{0}", Mine().Level()), names);
    SetText("FightText", Mine().FightVal());
    mEquips.Show(EquipOwner::kPlayer);
}

void RoleEquipWnd::CreateUnit() {
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
    const auto character = Mine().CharacterData();
    const ::UnitBase* unit = Mine().UnitBase();
    if (character && unit)
        mUnit =
            WindowExtendCreateUnit::CreateUnit(static_cast<uint32_t>(unit->ID), Find("Scaler"),
                                               static_cast<uint32_t>(character->SkinId), ECreateUnitType::CreateTeam);
}

void RoleEquipWnd::EquipTips(const WornEquip::Item& piece) {
    constexpr int kLeadsOn = 2;
    EquipCompared compared;
    compared.putOut = [piece] { TakeOff(*piece); };
    if (piece->ItemBase->canUse == kLeadsOn)
        compared.forging = [this, piece] { JumpWndHelper::JumpWnd(piece->ItemBase->turnWnd.Index, ParentWindow()); };
    compared.slots = SlotsOf(EquipOwner::kPlayer);
    TipsHelper::ShowEquipTips(mEquips.CellOf(piece->Part), piece, OpenBuildingType::Equip, std::move(compared));
}

// ---- Another name

void RoleEquipWnd::OpenRename(bool isOpen) {
    SetActive("NamePart", !isOpen);
    SetActive("Renamed", isOpen);
    if (isOpen) mNewName->SetText("");
}

void RoleEquipWnd::OnRenameAffirm() {
    const std::string name = CutName(mNewName->Value());
    if (!IsPlainName(name)) return TipsWnd::ShowText(kOddCharacters);
    if (name.empty()) return MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(kNoName));
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kTakeThisName),
                              [name] { Mine().ReqChangeName(name); });
}

void RoleEquipWnd::OnChangeName(const CharacterDataCtrlEvents::ChangeNameEvent& event) {
    static const std::map<int, int> kTexts{{0, 837},     {1, 836},     {10002, 834}, {10048, 658},
                                           {10179, 670}, {10180, 670}, {10181, 835}};
    const int code = event.Data->RetCode;
    if (code == 0) {
        SetText("NameText", event.Data->Name, Find("NamePart"));
        OpenRename(false);
    }
    if (const auto text = kTexts.find(code); text != kTexts.end())
        TipsWnd::ShowText(text->second);
    else
        Logger::LogFormat("OnChangeName RetCode={0}", code);
}

}  // namespace VurHotfixRunTime
