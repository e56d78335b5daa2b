#pragma once

namespace VurHotfixRunTime {

class WindowBase;

// Opens FollowWnd_Info for a sample follower, with this tab chosen.
WindowBase* ShowSampleFollower(int tab);

}  // namespace VurHotfixRunTime
