#include "features/inventory/CellsInQuestion.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "framework/commands/Requests.h"
#include "protocol/Bag.h"

namespace VurHotfixRunTime::CellsInQuestion {

namespace {

constexpr int kAll = -1;  // stands for all cells of a bag

struct Taken {
    PiecePlace cell;
    Requests::Wait answer;
    std::shared_ptr<const void> content;  // what lay in the cell; none: not a cell of a bag, or an empty one
};
std::vector<Taken> sTaken;

std::shared_ptr<const void> ContentOf(const PiecePlace& cell) {
    const auto bag = Game::Get<BagController>().GetBag(cell.bagTag);
    if (!bag) return nullptr;
    const auto found = std::ranges::find(bag->Info, cell.index, [](const auto& slot) { return slot->Index; });
    return found == bag->Info.end() ? nullptr : *found;
}

bool Take(const Cells& cells, float patience) {
    if (!MayName(cells)) return false;
    Requests::Wait answer;
    answer.Begin(patience);
    for (const PiecePlace& cell : cells) sTaken.push_back({cell, answer, ContentOf(cell)});
    return true;
}

}  // namespace

bool MayName(const Cells& cells) {
    std::erase_if(sTaken, [](const Taken& taken) {
        const int request = taken.answer.Number();
        if (request > Requests::Count() || Requests::IsOpen(request)) return false;  // a larger number: not sent yet
        // News of the bags, say of a gift, also count as the answer: then the cell still holds the same.
        return !taken.content || taken.content != ContentOf(taken.cell) || !taken.answer.IsOn();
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

bool Take(const Cells& cells) {
    constexpr float kPatience = 3;  // seconds to wait for an answer
    return Take(cells, kPatience);
}

bool Rearrange(const std::vector<Msg::BagTag>& bags) {
    constexpr float kPatience = 0.5f;
    Cells all;
    for (const Msg::BagTag bag : bags) all.push_back({bag, kAll});
    return Take(all, kPatience);
}

}  // namespace VurHotfixRunTime::CellsInQuestion
