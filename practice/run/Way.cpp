// Module 5: the party's way through rooms and along roads.
#include "practice/run/Answers.h"

#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/run/Map.h"
#include "practice/run/Needs.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "rules/SceneObject.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

void EnterRoom(Player& player, Run& run, int id) {
    // Has to be read before run.EnterRoom, so that a search mission counts a room on the first
    // visit and not when the party comes back.
    const bool isNew = !run.Room(id)->IsReachable;
    run.EnterRoom(id);
    run.Send<L2C_NoticeEnterRoomCommand>([&](auto& notice) {
        notice.RoomID = id;
        notice.InitPos = run.Place();
    });
    if (!isNew || run.battle.mission.Type != Run::Search) return;
    run.Count(Run::Search);
    TellTask(run);
}

const OnRun<C2L_EnterRoadCommand> sRoad([](Player& player, Run& run, const Msg::C2L_EnterRoad& request) {
    // run.EnterRoad both checks and moves, and it is not called at all during a fight. The player
    // gets a reply either way, but the party hears only of a success.
    const bool isOpen = !run.fight && run.EnterRoad(request.RoadID);
    player.Send<L2C_EnterRoadCommand>([&](auto& reply) { reply.Result = isOpen ? kOk : kRefused; });
    if (!isOpen) return;
    run.Send<L2C_NoticeEnterRoadCommand>([&](auto& notice) {
        notice.RoadID = run.road;
        notice.FormRoomID = run.from;
        notice.ToRoomID = run.to;
        notice.InitPos = run.Place();  // the client counts cells from the door where the party comes in
        // On the way from a higher room number to a lower one the cells are mirrored. With 5 cells
        // to a section and 4 sections, cell 1 becomes 20 and cell 20 becomes 1.
        if (run.from > run.to)
            notice.InitPos->XGrid = Sizes().RoadSectionGridNum * run.Road(run.road)->SectionNum - run.cell + 1;
    });
});
const OnRun<C2L_EnterRoomCommand> sRoom([](Player& player, Run& run, const Msg::C2L_EnterRoom& request) {
    // From a road the party can step only into the room at either end. Farther rooms are reached
    // through sJump.
    const bool isNear =
        !run.fight && run.road != Run::kNone && (request.RoomID == run.from || request.RoomID == run.to);
    player.Send<L2C_EnterRoomCommand>([&](auto& reply) { reply.Result = isNear ? kOk : kRefused; });
    if (isNear) EnterRoom(player, run, request.RoomID);
});
const OnRun<C2L_OpenMapCommand> sOpenMap([](Player& player, Run& run, const auto&) {
    // Checks before paying, so that a player without the charm gets a reply with kTooLittle. The
    // same reply goes out while the party camps.
    const bool isPaid = !run.campEnds && CanPay(player, {{KnownItem::SpeedCharm, 1}});
    if (isPaid) Pay(player, {{KnownItem::SpeedCharm, 1}});
    player.Send<L2C_OpenMapCommand>([&](auto& reply) { reply.Result = isPaid ? kOk : kTooLittle; });
    if (!isPaid) return;
    run.map->IsOpenMap = true;
    run.Send<L2C_NotifyOpenMapCommand>([](auto& notice) { notice.IsOpen = true; });
});
const OnRun<C2L_JumpRoomCommand> sJump([](Player& player, Run& run, const Msg::C2L_JumpRoom& request) {
    // The last condition makes sure that the room exists: EnterRoom dereferences run.Room(id) at
    // once.
    const bool isOpen = !run.fight && !run.campEnds && run.map->IsOpenMap && run.Room(request.RoomId);
    player.Send<L2C_JumpRoomCommand>([&](auto& reply) { reply.Result = isOpen ? kOk : kRefused; });
    if (isOpen) EnterRoom(player, run, request.RoomId);
});
const OnRun<C2L_SetModeCommand> sMode([](Player& player, Run& run, const Msg::C2L_SetMode& request) {
    // The mode is kept twice, in the run's record of the player and on the unit that clients see.
    // Both have to change together.
    run.Of(player).mode = request.SetMode;
    for (const auto& unit : run.team)
        if (unit->Uuid == player.id) unit->SetMode = request.SetMode;
    player.Send<L2C_SetModetCommand>([&](auto& reply) {
        reply.SetMode = request.SetMode;
        reply.UpTime = Now();
    });
    if (run.fight) run.PlayRound(player);  // other players may have waited only for this player's choice
});
const OnRun<C2L_PveFormationCommand> sFormation([](Player& player, Run& run, const Msg::C2L_PveFormation& request) {
    // Sorts by the place in the request. Units that are not listed all get the place after the
    // last one, and the stable sort keeps their order: for a team 1, 2, 3 and a request 3, 1 the
    // result is 3, 1, 2.
    std::ranges::stable_sort(run.team, {}, [&](const Fight::Unit& unit) {
        return std::ranges::find(request.PlayerId, unit->Uuid) - request.PlayerId.begin();
    });
    // AlignIdx has to follow the new order before the team is sent out below.
    for (size_t place = 0; place < run.team.size(); ++place) run.team[place]->AlignIdx = static_cast<int>(place);
    player.Send<L2C_PveFormationCommand>([&](auto& reply) { reply.PlayerId = request.PlayerId; });
    run.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberFormation;
        notice.Data = run.team;
    });
});

const OnRun<C2L_MoveCommand> sMove([](Player& player, Run& run, const Msg::C2L_Move& request) {
    // Drops the step without a reply; during a fight the party stays where it is.
    if (!request.Pos || run.fight) return;
    const int before = run.cell;
    // The run decides how far the party gets, so the notice and the count below use its cell and
    // not the requested one.
    const auto met = run.Move(request.Pos->XGrid);
    run.Send<L2C_NoticeMoveCommand>([&](auto& notice) {
        notice.Pos = run.Place();
        notice.CurrentRoomId = run.room;
        notice.CurrentRoadId = run.road;
    });
    // Steps back count too: from cell 7 to cell 4 is 3 cells.
    CountWalked(run, std::abs(run.cell - before));
    if (!met) return;
    // The party has already been told of its new place when the trap or the fight begins.
    const bool isTrap = VurHotfixRunTime::RowOf(*met)->Type == ESceneObjType::Trap;
    isTrap ? TouchObject(player, run, *met) : StartFight(run, *met);
});

// ---- Orders for journeys

// Switches the client to letting the run play by itself; "hosting:1" switches it back.
const Order sHosting("hosting", [](Player& player, int isOff) {
    // Tells the client alone: unlike sMode, this leaves the mode stored in the run as it was. Any
    // number but 0 switches hosting off.
    player.Send<L2C_SetModetCommand>([isOff](auto& reply) {
        reply.SetMode = isOff ? Msg::SetModeType::SemiManual : Msg::SetModeType::Hosting;
        reply.UpTime = Now();
    });
});

}  // namespace

}  // namespace practice
