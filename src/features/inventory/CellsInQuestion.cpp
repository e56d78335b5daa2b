#include "features/inventory/CellsInQuestion.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "framework/commands/Requests.h"
#include "framework/messages/Same.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "protocol/RetinueCommands.h"

namespace VurHotfixRunTime::CellsInQuestion {

namespace {

constexpr int kAll = -1;  // stands for all cells of a bag

struct Taken {
    PiecePlace cell;
    Requests::Wait answer;
};
std::vector<Taken> sTaken;

bool IsChanged(const PiecePlace& cell, const Msg::L2C_BagUpdate& update) {
    if (cell.bagTag != update.BagTag) return false;
    if (cell.index == kAll) return true;
    const auto changed = std::ranges::find(update.Info, cell.index, [](const auto& slot) { return slot->Index; });
    if (changed == update.Info.end()) return false;
    const auto held = Game::Get<BagController>().GetBagItemSlot(cell.bagTag, cell.index);
    if (!held) return true;
    // A stack that only grows tells of a gift.
    const bool hasGrown = (*changed)->Item && held->Item && (*changed)->Item->ItemId == held->Item->ItemId &&
                          (*changed)->Count > held->Count;
    return !hasGrown && !Msg::IsSame(*held, **changed);
}

// An update of the bags answers a request when it changes one of the request's cells, or lists none: then the server
// has refused, or found nothing to do. Any other update tells of something else, of a gift for instance, also when it
// repeats cells as they are.
const Requests::News sUpdates{
    Requests::kOpcode<C2L_RspBagUpdateCommand>, [](int request, const Msg::Message& message) {
        const auto& update = static_cast<const Msg::L2C_BagUpdate&>(message);
        if (update.Info.empty()) return true;
        const auto isOf = [&](const Taken& taken) { return taken.answer.Number() == request; };
        return std::ranges::none_of(sTaken, isOf) || std::ranges::any_of(sTaken, [&](const Taken& taken) {
                   return isOf(taken) && IsChanged(taken.cell, update);
               });
    }};

// A follower's update answers a request about a piece that he wears only when it brings that piece.
// RetinueController.cpp tells which kind of update answers a request.
const Requests::News sFollowers{
    Requests::kOpcode<L2C_RetinueListUpdateCommand>, "RId", [](int request, const Msg::Message& message) {
        const auto& update = static_cast<const Msg::L2C_RetinueListUpdate&>(message);
        const PiecePlace changed{kWornByFollower, update.Slot ? update.Slot->Index : kAll, update.RId};
        return std::ranges::none_of(sTaken, [&](const Taken& taken) {
            return taken.answer.Number() == request && taken.cell.rid && taken.cell != changed;
        });
    }};

bool Reserve(const Cells& cells, float patience) {
    if (!CheckFree(cells)) return false;
    Requests::Wait answer;
    answer.Begin(patience);
    for (const PiecePlace& cell : cells) sTaken.push_back({cell, answer});
    return true;
}

}  // namespace

bool CheckFree(const Cells& cells) {
    std::erase_if(sTaken, [](const Taken& taken) {
        const int request = taken.answer.Number();
        return request <= Requests::Count() && !Requests::IsOpen(request);  // a larger number: a request not sent yet
    });
    const auto taken = std::ranges::find_if(sTaken, [&](const Taken& one) {
        return std::ranges::any_of(cells, [&](const PiecePlace& cell) {
            return one.cell == cell || one.cell == PiecePlace{cell.bagTag, kAll};
        });
    });
    if (taken == sTaken.end()) return true;
    taken->answer.TellIfOpen(Requests::kDoubleTap);
    return false;
}

bool Reserve(const Cells& cells) {
    constexpr float kPatience = 3;  // seconds to wait for an answer
    return Reserve(cells, kPatience);
}

bool ReserveBags(const std::vector<Msg::BagTag>& bags) {
    constexpr float kPatience = 0.5f;
    Cells all;
    for (const Msg::BagTag bag : bags) all.push_back({bag, kAll});
    return Reserve(all, kPatience);
}

}  // namespace VurHotfixRunTime::CellsInQuestion
