#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class ItemData;

// One of the summon window's four draws. The festival's two are offered only while it lasts.
struct SummonPool {
    int kind;      // LuckyDrawBase::Type
    int function;  // part of ClientBuildingType::Summon that unlocks this draw
    int sureText;  // id of the text that promises a good prize in every tenth draw
    int titleText;

    bool IsOffered() const;
};
constexpr std::array<SummonPool, 4> kSummonPools{
    {{3, 2, 31041, 31043}, {4, 3, 31042, 31044}, {2, 0, 30039, 30045}, {1, 1, 30040, 30044}}};
constexpr int kUsualPool = 2;  // the tab for drawing followers

// Enlarges a text for a moment, to show that its count has changed.
void Swell(engine::Node* text);
// Shows what a prize is: for a follower's or pet's card its figure, else a tip.
void ShowPrizeTips(engine::Node* cell, const std::shared_ptr<ItemData>& prize);

}  // namespace VurHotfixRunTime
