#pragma once
#include "practice/run/Run.h"

namespace practice {

// A question that a thing asks the whole party: a vote, a strength to test, or luck. It is decided when everybody has
// answered, or when the time is up. Chance answers for neighbours, and for players who have said nothing by then.
struct Ballot {
    using Kind = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    struct Answer {
        int64_t player;
        int choice;
    };
    int thing;                    // a map object
    Kind kind;                    // Divination, Choose or AttrTestChoose
    int64_t caller;               // the player who turned to the thing
    std::vector<int> offered;     // options of the vote, or tests: rows of AttrTestChooseBase
    int answer = 0;               // the option that solves the riddle of a vote
    bool isTrial = false;         // the test is chosen, and everybody takes it
    std::vector<Answer> answers;  // in the order in which the players spoke
};

void Call(Run& run, Ballot ballot, int64_t time);
void Answer(Player& player, Run& run, const Msg::C2L_ClearupMapObj& request);
// Lets chance answer for a player who has come back, and to whom the question was not shown.
void Abstain(Player& player, Run& run);
// Decides the ballot if everybody has answered. Call it also when a player leaves.
void CountAnswers(Run& run);

}  // namespace practice
