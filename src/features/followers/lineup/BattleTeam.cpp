/*
 * Keeps one Embattle for each child of UnitView and fills them from the controller's formation.
 * Init must run before AfterShow, since Refresh walks the places that Init collected.
 */
#include "features/followers/lineup/BattleTeam.h"

#include "features/dungeons/ChapterEvent.h"
#include "features/followers/RetinueController.h"
#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

void BattleTeam::Init() {
    engine::Node* team = Utility::GameObj::Find(Parent->gameObject(), "Team");
    PointerListener::SetClick(team, EditFormation);
    for (const auto& place : Utility::GameObj::Find(team, "UnitView")->Children())
        mPlaces.push_back(std::make_unique<Embattle>(place.get()));
}

void BattleTeam::AfterShow() {
    Listen<ChapterEvent::FollowTeamChangeEvent>(&BattleTeam::Refresh);
    Refresh();
}

void BattleTeam::Refresh() {
    const auto& team = Game::Get<RetinueController>().Formation();
    // The formation may be shorter than the row of places: with three members and five places, the
    // last two get kNobody and are hidden.
    for (size_t place = 0; place < mPlaces.size(); ++place)
        mPlaces[place]->RefreshByData(place < team.size() ? team[place] : RetinueController::kNobody);
}

}  // namespace VurHotfixRunTime
