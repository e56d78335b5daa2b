#pragma once

namespace VurHotfixRunTime {

class WindowBase;

// A page on one follower, to look at without a server: "FollowWnd_Info" with this tab chosen.
WindowBase* ShowSampleFollower(int tab);

}  // namespace VurHotfixRunTime
