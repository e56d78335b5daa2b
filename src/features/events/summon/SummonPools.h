#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class ItemData;

// The four draws in the order of their tabs. Those of the festival come first, while it lasts.
struct SummonPool {
    int kind;      // LuckyDrawBase::Type
    int function;  // the part of the summon that opens it
    int sureText;  // every tenth draw is a good one
    int titleText;

    bool IsOffered() const;
};
constexpr std::array<SummonPool, 4> kSummonPools{
    {{3, 2, 31041, 31043}, {4, 3, 31042, 31044}, {2, 0, 30039, 30045}, {1, 1, 30040, 30044}}};
constexpr int kUsualPool = 2;  // followers

// A count that has moved swells for a moment.
void Swell(engine::Node* text);
// What a touched prize is.
void ShowPrizeTips(engine::Node* cell, const std::shared_ptr<ItemData>& prize);

}  // namespace VurHotfixRunTime
