#include "features/character/RoleEquipWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Bag.h"
#include "protocol/CreateRole.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/people/PlayerName.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RoleEquipWnd, WindowBase>();

constexpr int kTakeThisName = 838, kEmptyName = 839, kOddCharacters = 31077, kFailed = 836;  // ids of texts

// The server's result codes for a new name, each with the id of the text that the player reads.
const std::map<int, int> kAnswers{{0, 837}, {10002, 834}, {10048, 658}, {10179, 670}, {10180, 670}, {10181, 835}};

}  // namespace

void RoleEquipWnd::AfterInit() {
    mWorn.Use(Find("Equip"), ParentWindow());
    mNewName = Find<engine::InputField>("NameText", Find("Renamed"));
    mNewName->onEndEdit.Add([this](const std::string& text) {
        if (const std::string cut = CutName(text); cut != text) mNewName->SetText(cut);
    });
    RegisterEventClick("Renamed_Button", [this] { OpenRename(true); });
    RegisterEventClick("RandomBtn", [this] { OnRenameAffirm(); });
    OnPressOutside(Find("Renamed"), [this] {
        if (!BoxWnd::Open()) OpenRename(false);  // a press on a question above does not end the renaming
    });
}

void RoleEquipWnd::AfterShow() {
    OpenRename(false);
    RefreshRole();
    ShowWorn();
    ShowFigure();
    Listen<CharacterDataCtrlEvents::ChangeNameEvent>(&RoleEquipWnd::OnChangeName);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&RoleEquipWnd::OnModify);
    Listen<BagWndEvent::BagData>(&RoleEquipWnd::ShowWorn);
    Listen<BagWndEvent::BagUpdateData>(&RoleEquipWnd::OnBagUpdate);
}

void RoleEquipWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
    mWorn.Clear();
}

void RoleEquipWnd::RefreshRole() {
    const auto& character = Game::Get<CharacterDataController>();
    engine::Node* plate = Find("NamePart");
    SetActive("Inheritor_Bg", character.IsTransfer(), plate);
    SetText("NameText", engine::PlainWords(character.Name()), plate);
    SetText("LevelText", engine::Format("Lv{0}", character.Level()), plate);
    SetText("FightText", character.FightVal());
}

void RoleEquipWnd::ShowFigure() {
    const auto& character = Game::Get<CharacterDataController>();
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
    if (!character.UnitBase()) return;
    mUnit = CreateUnit(static_cast<uint32_t>(character.UnitBase()->ID), FindByPath("UnitPreview/Scaler"),
                       character.CharacterData()->SkinId, ECreateUnitType::CreateTeam);
}

void RoleEquipWnd::OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    RefreshRole();
    if (event.Has(Msg::EMdfCharDataFlag::Skin)) ShowFigure();
}

void RoleEquipWnd::OnBagUpdate(const BagWndEvent::BagUpdateData& event) {
    if (event.key == Msg::BagTag::Equipbar) ShowWorn();
}

void RoleEquipWnd::OpenRename(bool isOpen) {
    SetActive("NamePart", !isOpen);
    SetActive("Renamed", isOpen);
    if (isOpen) mNewName->SetText("");
}

void RoleEquipWnd::OnRenameAffirm() {
    const std::string name = mNewName->Value();
    if (!IsPlainName(name)) return TipsWnd::ShowText(kOddCharacters);
    if (name.empty()) return MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(kEmptyName));
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(kTakeThisName), [this, name] {
        mRename.Press([&] { Game::Get<CharacterDataController>().ReqChangeName(name); });
    });
}

void RoleEquipWnd::OnChangeName(const CharacterDataCtrlEvents::ChangeNameEvent& event) {
    mRename.Free();
    const auto answer = kAnswers.find(event.Data->RetCode);
    if (answer == kAnswers.end()) Logger::LogFormat("OnChangeName RetCode={0}", event.Data->RetCode);
    TipsWnd::ShowText(answer == kAnswers.end() ? kFailed : answer->second);
    if (event.Data->RetCode) return;
    SetText("NameText", engine::PlainWords(event.Data->Name), Find("NamePart"));
    OpenRename(false);
}

}  // namespace VurHotfixRunTime
