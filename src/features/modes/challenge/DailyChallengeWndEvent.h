#pragma once

// Events of the daily challenges.
namespace VurHotfixRunTime::DailyChallengeWndEvent {

struct DailyChallengeInfoEvent {};         // the state of all challenges was received
struct DailyChallengeDisplaySetEvent {};   // the line-up has changed
struct DailyChallengePlayEvent {};         // the number of challenges left today, or for sale, has changed
struct DailyChallengeUpdateStateEvent {};  // some challenges were unlocked or cleared

}  // namespace VurHotfixRunTime::DailyChallengeWndEvent
