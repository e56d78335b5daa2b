// Sends what the player asks the server to do with his followers. Nothing changes here until the server has answered.
#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/CellsInQuestion.h"
#include "framework/Game.h"
#include "framework/commands/SendCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/RetinueCommands.h"

namespace VurHotfixRunTime {

namespace {

// Sends a request that names only the follower.
template <class Command>
void Send(int64_t rid) {
    // Fits any command whose request has an RId; the other fields keep their defaults.
    SendCommand<Command>([rid](auto& request) { request.RId = rid; });
}

}  // namespace

void RetinueController::ReqRetinueListInfo() { SendCommand<C2L_RetinueListInfoCommand>(); }
void RetinueController::ReqRetinueTeamInfo() { SendCommand<C2L_RetinueTeamInfoCommand>(); }
void RetinueController::ReqRetinueStarUp(int64_t rid) { Send<C2L_RetinueStarUpCommand>(rid); }
void RetinueController::ReqRetinueFeed(int64_t rid) { Send<C2L_RetinueFeedCommand>(rid); }
void RetinueController::ReqRetinueWeaponLvUp(int64_t rid) { Send<C2L_RetinueWeaponLvUpCommand>(rid); }
void RetinueController::ReqRetinueWeaponResetAtt(int64_t rid) { Send<C2L_RetinueWeaponResetAttrCommand>(rid); }
void RetinueController::ReqRetinueBreach(int64_t rid) { Send<C2L_RetinueBreachCommand>(rid); }

void RetinueController::ReqRetinueSummon(int retinueId) {
    // A follower who is yet to be summoned has no RId, so the request names him by his unit id.
    SendCommand<C2L_RetinueSummonCommand>([&](auto& request) { request.RetinueId = retinueId; });
}

bool RetinueController::ReqRetinueTakeOnEquip(int64_t rid, int srcIdx, bool isInherit) {
    // The places that this change touches are reserved first; if that fails, nothing is sent and
    // the caller gets false.
    if (!CellsInQuestion::Reserve(PlacesToPutOn(rid, srcIdx))) return false;
    return SendCommand<C2L_RetinueTakeOnEquipCommand>([&](auto& request) {
        request.RId = rid;
        request.SrcIdx = srcIdx;
        request.IsInherit = isInherit;
    });
}

void RetinueController::ReqRetinueTakeOffEquip(int64_t rid, int srcIdx) {
    // The bag is checked before the place is reserved: the other way round, a full bag would leave
    // a reservation with no request behind it. Here srcIdx is a place on the follower, while in
    // ReqRetinueTakeOnEquip it is a cell of the main bag.
    if (!Game::Get<BagController>().CheckTakeOff() || !CellsInQuestion::Reserve({{kWornByFollower, srcIdx, rid}}))
        return;
    SendCommand<C2L_RetinueTakeOffEquipCommand>([&](auto& request) {
        request.RId = rid;
        request.SrcIdx = srcIdx;
    });
}

bool RetinueController::ReqRetinueLvUp(int64_t rid, int itemId, int num) {
    // Goes through mReading, which waits for an L2C_RetinueListUpdateCommand as the answer. The
    // arguments are captured by value, so the lambda stays valid even if it runs after this
    // function has returned.
    return mReading.SendAwaiting<L2C_RetinueListUpdateCommand>([=] {
        SendCommand<C2L_RetinueLvUpCommand>([=](auto& request) {
            request.RId = rid;
            request.ItemId = itemId;
            request.Num = num;
        });
    });
}

void RetinueController::ReqRetinueTeam(std::vector<int64_t> team) {
    // The parameter is this function's own copy, so it can be moved into the request. Meanwhile
    // mBattleFormation keeps the old line-up.
    SendCommand<C2L_RetinueTeamCommand>([&](auto& request) { request.RIds = std::move(team); });
}

void RetinueController::ReqRetinueSkillTraining(int64_t rid, int skillId) {
    // Both are stored before sending, so that they are in place when the answer comes. A second
    // request overwrites them: only the last training is remembered.
    mTrainedFollower = rid;
    mTrainedSkill = skillId;
    SendCommand<C2L_RetinueSkillTrainingCommand>([&](auto& request) {
        request.RId = rid;
        request.SkillId = skillId;
    });
}

void RetinueController::ReqRetinueCharacterChange(int64_t rid, int index, bool isChange) {
    SendCommand<C2L_RetinueCharacterChangeCommand>([&](auto& request) {
        request.RId = rid;
        request.Idx = index;
        request.IsChange = isChange;
    });
}

void RetinueController::ReqRetinueCharacterLock(int64_t rid, int index, bool isLock) {
    SendCommand<C2L_RetinueCharacterLockCommand>([&](auto& request) {
        request.RId = rid;
        // The trait's place among the follower's traits (RetinueCharacter::Idx), not the trait's
        // own id, Cid.
        request.Idx = index;
        request.Lock = isLock;
    });
}

void RetinueController::ReqRetinueInherit(int64_t rid, int64_t tid, int tag) {
    SendCommand<C2L_RetinueInheritCommand>([&](auto& request) {
        request.RId = rid;
        request.TId = tid;
        request.Tag = tag;
    });
}

void RetinueController::ReqRetinueChoiceOpt(int index, int itemId) {
    SendCommand<C2L_RetinueChoiceOptCommand>([&](auto& request) {
        request.Index = index;
        request.ItemId = itemId;
    });
}

}  // namespace VurHotfixRunTime
