#pragma once

// What happens to the daily challenges.
namespace VurHotfixRunTime::DailyChallengeWndEvent {

struct DailyChallengeInfoEvent {};         // everything is new
struct DailyChallengeDisplaySetEvent {};   // others will fight
struct DailyChallengePlayEvent {};         // plays left, or for sale
struct DailyChallengeUpdateStateEvent {};  // what is open or cleared

}  // namespace VurHotfixRunTime::DailyChallengeWndEvent
