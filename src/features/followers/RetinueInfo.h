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

    bool UnHave() const { return mRetinueData != nullptr; }  // the player HAS him
    int rid() const;
    int64_t RId() const;  // 0 without him, like the next
    int LV() const;
    int FightVal() const;
    int Star() const;  // as shown; a star takes several steps

    Features::FollowerLook Look() const;  // for his head

    bool MaxStar() const { return !NextRetinueStarBase; }
    bool CanPromote() const;   // his next step is paid for
    bool mDebrisMeet() const;  // the player does not have him, but holds all his fragments
    int SortID() const;        // the highest come first

    const ::RetinueBase* const RetinueBase;
    const ::UnitBase* const mUnitBase;  // none where the tables lack it, like the next
    const ::SkinBase* mSkinBase = nullptr;
    const ::RetinueStarBase* RetinueStarBase = nullptr;      // his present step; none without him
    const ::RetinueStarBase* NextRetinueStarBase = nullptr;  // none at the last one
    std::shared_ptr<const Msg::RetinueData> mRetinueData;    // none: the player does not have him
    bool InTheFormation = false;

private:
    friend class RetinueController;  // who alone changes him
    void SetRetinueData(std::shared_ptr<const Msg::RetinueData> data);
};

}  // namespace VurHotfixRunTime
