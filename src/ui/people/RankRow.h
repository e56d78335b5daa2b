#pragma once
#include "ui/people/PersonCell.h"

namespace VurHotfixRunTime {

// One row of a ranking: the place, who holds it, and what for. It fills a node made from the shared template RankRow (a
// name) or RankPersonRow (with portrait and level); the player's own row stands apart and may have no place.
//
//   mRanks.Fill(ranks, [](engine::Node* row, const Msg::RankData& data) {
//       RankRow::Show(row, data.RankNum, PersonInfo::Of(data), engine::Format("{0}", data.FightVal));
//   });
//   RankRow::Show(mOwn, own ? own->RankNum : RankRow::kNone, me, score);
struct RankRow {
    static constexpr int kNone = 0;  // or anything else below 1
    static void Show(engine::Node* row, int place, const std::string& name, const std::string& score);
    static void Show(engine::Node* row, int place, const PersonInfo& person, const std::string& score);
};

// The place alone, in a node made from RankPlace or around one: a medal for the first three, then the number, or that
// there is none.
void ShowRank(engine::Node* node, int place);

}  // namespace VurHotfixRunTime
