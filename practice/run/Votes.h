#pragma once
#include "practice/run/Run.h"

namespace practice {

// What a thing asks the whole party: for its vote, a strength to try, its luck. It is decided when everybody has
// answered, or when the time is up; neighbours, and who has said nothing by then, leave their answer to chance.
struct Ballot {
    using Kind = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    struct Answer {
        int64_t player;
        int choice;
    };
    int thing;                    // a map object
    Kind kind;                    // Divination, Choose or AttrTestChoose
    int64_t caller;               // who turned to it
    std::vector<int> offered;     // options of the vote, or tests: rows of AttrTestChooseBase
    int answer = 0;               // the option that solves the riddle of a vote
    bool isTrial = false;         // the test is chosen, and everybody takes it
    std::vector<Answer> answers;  // in the order in which the players spoke
};

void Call(Run& run, Ballot ballot, int64_t time);
void Answer(Player& player, Run& run, const Msg::C2L_ClearupMapObj& request);
// He has come back and was not asked: chance answers for him.
void Abstain(Player& player, Run& run);
// After an answer, or when somebody is no longer waited for.
void CountAnswers(Run& run);

}  // namespace practice
