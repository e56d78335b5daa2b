/*
 * Shows one member of a line-up from his id and opens the window that edits line-ups.
 * RefreshByData first settles whether the id means the player, a follower or nobody, and takes the
 * portrait, fighting value and pressure from the matching record. EditFormation is EditLineUp with
 * the RetinueController at both ends: it supplies the present line-up and receives the confirmed
 * one.
 */
#include "features/followers/lineup/Embattle.h"

#include "engine/ui/Controls.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "protocol/CreateRole.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

void Embattle::RefreshByData(int64_t id) {
    const auto& character = Game::Get<CharacterDataController>();
    const bool isPlayer = IsPlayer(id);
    const RetinueInfo* follower = id && !isPlayer ? Game::Get<RetinueController>().GetRetinueInfo(id) : nullptr;
    const bool isThere = isPlayer || follower;
    UnitGo->SetActive(isThere);
    // The player may come in under two ids, but the portrait gets kPlayer for both. An id without
    // a follower's record becomes kNobody.
    RefreshData(isPlayer ? RetinueController::kPlayer : isThere ? id : RetinueController::kNobody);
    FightVal = isPlayer ? character.FightVal() : follower ? follower->FightVal() : 0;

    // Stays null while the record or its attributes are missing; the bar then shows 0. Otherwise a
    // pressure of 50 fills half of it, as 100 is full.
    std::shared_ptr<const Msg::UnitAttr> attributes;
    if (isPlayer && character.CharacterData()) attributes = character.CharacterData()->UnitAttr;
    if (follower && follower->mRetinueData) attributes = follower->mRetinueData->UnitAttr;
    constexpr int kBreaksDown = 100;
    ShowRatio(Utility::GameObj::Find<engine::Slider>(UnitGo, "PlayerPressures"), attributes ? attributes->Pressure : 0,
              kBreaksDown);
}

bool IsPlayer(int64_t member) {
    // Without the test for 0, an empty place would count as the player whenever the UUID is 0.
    return member == RetinueController::kPlayer || (member && member == Game::Get<CharacterDataController>().UUID());
}

void EditLineUp(const std::string& mode, std::function<std::vector<int64_t>()> team,
                std::function<void(std::vector<int64_t>)> affirm) {
    // The arguments stand in the order of FormationWnd_Follow::InitData, which stores them as the
    // rules of the window.
    OpenWindow("FormationWnd_Follow", mode, team, affirm);
}

void EditFormation() {
    EditLineUp(
        "fights", [] { return Game::Get<RetinueController>().Formation(); },
        [](std::vector<int64_t> team) { Game::Get<RetinueController>().ReqRetinueTeam(std::move(team)); });
}

void AskAboutGap(const std::vector<int64_t>& lineUp, std::function<void()> edit, std::function<void()> goOn) {
    constexpr int kPlaceFree = 637, kGoOn = 31100, kToFormation = 31101;  // ids of texts
    // If Inquire finds nothing to ask about, goOn runs at once and no box appears.
    if (!Game::Get<RetinueController>().Inquire(lineUp)) return goOn();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kPlaceFree), std::move(edit), std::move(goOn),
                              CommonHelper::GetTranslate(kGoOn), CommonHelper::GetTranslate(kToFormation));
}

}  // namespace VurHotfixRunTime
