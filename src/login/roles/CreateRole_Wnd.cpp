#include "login/roles/CreateRole_Wnd.h"

#include <random>

#include "engine/Outside.h"
#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "login/LoginEvents.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/RoundSlide.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/people/PlayerName.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CreateRole_Wnd, WindowBase>();
constexpr engine::Vec2 kSlide{200, 0};
constexpr float kSlideTime = 0.5f;

const RandomNameBase* DrawName() {
    static std::mt19937 random{engine::Outside::Seed()};
    const auto& names = RandomNameBaseManager::instance();
    if (names.Size() == 0) return nullptr;
    return names.Get(std::uniform_int_distribution(0, names.Size() - 1)(random));
}

}  // namespace

void CreateRole_Wnd::AfterInit() {
    engine::Node* panel = Find("CC");
    mCreateRole = Find("CreateRole", panel);
    mInitialPos = mCreateRole->Rect()->AnchoredPosition();
    engine::MoveAnchored(mCreateRole, mInitialPos - kSlide, 0);
    engine::Node* round = Find("Round", mCreateRole);
    mRoundSlide = round->Add<RoundSlide>();
    mRoundSlide->SetUnitRound(round->Child(0));
    mCreateRoles.clear();
    for (const auto& slot : round->Child(0)->Children()) {
        const int index = static_cast<int>(mCreateRoles.size());
        mCreateRoles.push_back({slot.get()});
        RegisterEventClick(slot->Child(0), [this, index] {
            RefershShow(index);
            mRoundSlide->Select(index);
        });
    }
    RenameText = Find<engine::InputField>("NameText", Find("Renamed"));
    RenameText->characterLimit = 0;
    RenameText->onEndEdit.Add([this](const std::string& text) { onEndEdit(text); });
    RegisterEventClick(Find("BackBtn", panel), [this] { OnBackBtn(); });
    RegisterEventClick(Find("RandomBtn", Find("Renamed")), [this] { OnRandomName(); });
    RegisterEventClick("CreateBtn", [this] { OnCreateBtn(); });
}

void CreateRole_Wnd::AfterShow() {
    Listen<CreateRoleEvent::SlecetRoleIndexEvent>(&CreateRole_Wnd::OnSlecetRoleIndex);
    SetActive("BackBtn", !Game::Get<CreateRoleController>().CreatedRoleInfos.empty());
    const auto& classes = CreatingRoleBaseManager::instance();
    for (int slot = 0; slot < static_cast<int>(mCreateRoles.size()); ++slot)
        if (const auto* row = classes.Get(slot))
            mCreateRoles[static_cast<size_t>(slot)].RefreshData(row->JobId, row->JobName, *this);
    mRoundSlide->Select(0, 0);
    RefershShow(0);
    engine::MoveAnchored(mCreateRole, mInitialPos, kSlideTime);
}

void CreateRole_Wnd::ForgetName() {
    if (RenameText) RenameText->SetText("");
}

void CreateRole_Wnd::BeforeClose() {
    for (const ClassSlot& slot : mCreateRoles) slot.SetSelected(false);
}

void CreateRole_Wnd::RefershShow(int slot) {
    for (size_t index = 0; index < mCreateRoles.size(); ++index)
        mCreateRoles[index].SetSelected(static_cast<int>(index) == slot);
    SelectID = mCreateRoles.at(static_cast<size_t>(slot)).UnitId;
    Game::EventMgr().FireNow(CreateRoleEvent::SlecetRoleEvent{SelectID, 0, false});
}

void CreateRole_Wnd::OnSlecetRoleIndex(const CreateRoleEvent::SlecetRoleIndexEvent& event) { RefershShow(event.Index); }

void CreateRole_Wnd::OnRandomName() {
    const auto *family = DrawName(), *given = DrawName();
    if (family && given) RenameText->SetText(family->surName + given->Name);
}

void CreateRole_Wnd::onEndEdit(const std::string& text) {
    const std::string cut = CutName(text);
    if (cut != text) RenameText->SetText(cut);
}

// Creates the role. Only the name's characters are checked here: the server knows the other rules.
void CreateRole_Wnd::OnCreateBtn() {
    const std::string& name = RenameText->Value();
    if (name.empty() || !IsPlainName(name)) return TipsWnd::ShowText(31089);
    Game::Get<CreateRoleController>().ReqCreateRole(static_cast<uint32_t>(SelectID), name);
}

void CreateRole_Wnd::OnBackBtn() {
    engine::MoveAnchored(mCreateRole, mInitialPos - kSlide, kSlideTime).OnComplete([this] {
        Game::EventMgr().FireNow(CreateRoleEvent::GotoWndEvent{false});
        Close();
    });
}

}  // namespace VurHotfixRunTime
