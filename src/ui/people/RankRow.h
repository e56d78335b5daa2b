#pragma once
#include "ui/people/PersonCell.h"

namespace VurHotfixRunTime {

// Fills one row of a ranking: the place, the player and his score. The node is made from the shared template RankRow (a
// name) or RankPersonRow (with portrait and level); the player's own row stands apart and may have no place.
//
//   mRanks.Fill(ranks, [](engine::Node* row, const Msg::RankData& data) {
//       RankRow::Show(row, data.RankNum, PersonInfo::Of(data), engine::Format("{0}", data.FightVal));
//   });
//   RankRow::Show(mOwn, own ? own->RankNum : RankRow::kNone, me, score);
struct RankRow {
    static constexpr int kNone = 0;  // no place; any other number below 1 means the same
    static void Show(engine::Node* row, int place, const std::string& name, const std::string& score);
    static void Show(engine::Node* row, int place, const PersonInfo& person, const std::string& score);
};

// Shows only the place, in a node made from the template RankPlace or with such a node below it: a medal for the first
// three, then the number, or a text for no place.
void ShowRank(engine::Node* node, int place);

}  // namespace VurHotfixRunTime
