#include "features/inventory/CellsInQuestion.h"

#include "framework/commands/Requests.h"

namespace VurHotfixRunTime::CellsInQuestion {

namespace {

constexpr int kAll = -1;  // stands for all cells of a bag

struct Taken {
    PiecePlace cell;
    Requests::Wait answer;
};
std::vector<Taken> sTaken;

bool Take(const Cells& cells, float patience) {
    if (!MayName(cells)) return false;
    Requests::Wait answer;
    answer.Begin(patience);
    for (const PiecePlace& cell : cells) sTaken.push_back({cell, answer});
    return true;
}

}  // namespace

bool MayName(const Cells& cells) {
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
