#pragma once
#include "standard.h"

struct RetinueBase;
struct RetinueStarBase;
struct SkinBase;
struct UnitBase;

namespace Msg {
struct RetinueData;
}

namespace VurHotfixRunTime {

namespace Features {
struct FollowerLook;
}

// One follower that the tables know, whether the player has him or not. Two ids must not be confused: rid() is the unit
// that he is, mRetinueData->RId the one under which the server keeps him and which every request names.
class RetinueInfo {
public:
    explicit RetinueInfo(const ::RetinueBase& row);

    bool UnHave() const { return mRetinueData != nullptr; }  // whether the player HAS the follower
    int rid() const;
    int64_t RId() const;  // 0 if the player lacks the follower, like LV, FightVal and Star
    int LV() const;
    int FightVal() const;
    int Star() const;  // full stars: each takes several steps

    Features::FollowerLook Look() const;  // what the follower's head icon shows

    bool MaxStar() const { return !NextRetinueStarBase; }
    bool CanPromote() const;   // whether the player can pay the next step to a star
    bool mDebrisMeet() const;  // whether the player can summon the follower: he holds all fragments
    int SortID() const;        // sort value: the roster shows the highest first

    const ::RetinueBase* const RetinueBase;
    const ::UnitBase* const mUnitBase;  // null if missing in the tables, like mSkinBase
    const ::SkinBase* mSkinBase = nullptr;
    const ::RetinueStarBase* RetinueStarBase = nullptr;      // the present step; null if the player lacks the follower
    const ::RetinueStarBase* NextRetinueStarBase = nullptr;  // null at the last step
    std::shared_ptr<const Msg::RetinueData> mRetinueData;    // null if the player lacks the follower
    bool InTheFormation = false;

private:
    friend class RetinueController;  // the only class that changes the record
    void SetRetinueData(std::shared_ptr<const Msg::RetinueData> data);
};

}  // namespace VurHotfixRunTime
