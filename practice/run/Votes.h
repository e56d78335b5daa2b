#pragma once
#include "practice/run/Run.h"

namespace practice {

// A question that a map object asks the whole party: a vote, an attribute test, or a dial. It is decided when
// everybody has answered, or when the time is up. Neighbours and silent players then get random answers.
struct Ballot {
    using Kind = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
    struct Answer {
        int64_t player;
        int choice;
    };
    int thing;                    // number of the map object that asks
    Kind kind;                    // Divination, Choose or AttrTestChoose
    int64_t caller;               // the player who touched the map object
    std::vector<int> offered;     // options of the vote, or attribute tests: rows of AttrTestChooseBase
    int answer = 0;               // the option that solves the riddle of a vote
    bool isTrial = false;         // the test is chosen, and everybody takes it
    std::vector<Answer> answers;  // in the order in which the players spoke
};

void Call(Run& run, Ballot ballot, int64_t time);
void AnswerBallot(Player& player, Run& run, const Msg::C2L_ClearupMapObj& request);
// Draws a random answer for a player who has come back and was not shown the question.
void AnswerAtRandom(Player& player, Run& run);
// Decides the ballot if everybody has answered. Call it also when a player leaves.
void CountAnswers(Run& run);

}  // namespace practice
