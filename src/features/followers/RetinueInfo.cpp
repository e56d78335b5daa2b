/*
 * Joins a follower's row in the tables with the record that the server keeps of him. The
 * constructor and later changes both go through SetRetinueData, which looks up the skin and the
 * star steps again, so that these match the present record. Without a record, the server's id,
 * level, strength and stars read as 0.
 */
#include "features/followers/RetinueInfo.h"

#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

RetinueInfo::RetinueInfo(const ::RetinueBase& row)
    : RetinueBase(&row), mUnitBase(UnitBaseManager::instance().Find(row.unitId)) {
    SetRetinueData(nullptr);
}

int RetinueInfo::rid() const { return RetinueBase->unitId; }
int64_t RetinueInfo::RId() const { return mRetinueData ? mRetinueData->RId : 0; }
int RetinueInfo::LV() const { return mRetinueData ? static_cast<int>(mRetinueData->Level) : 0; }
int RetinueInfo::FightVal() const { return mRetinueData ? mRetinueData->FightVal : 0; }
int RetinueInfo::Star() const { return RetinueStarBase ? RetinueStarBase->StarExp.Star : 0; }

Features::FollowerLook RetinueInfo::Look() const { return {mSkinBase, LV(), RetinueBase->Rare, Star(), UnHave()}; }

void RetinueInfo::SetRetinueData(std::shared_ptr<const Msg::RetinueData> data) {
    mRetinueData = std::move(data);
    mSkinBase = SkinOf(rid(), mRetinueData ? mRetinueData->SkinId : 0);
    const auto& stars = RetinueStarBaseManager::instance();
    const int star = mRetinueData ? static_cast<int>(mRetinueData->Star) : 0;
    RetinueStarBase = mRetinueData ? stars.FindOrLog(rid(), star) : nullptr;
    // At the last step no further row is found, and this null is what makes MaxStar true. A
    // missing record has the same effect.
    NextRetinueStarBase = mRetinueData ? stars.Find(rid(), star + 1) : nullptr;
}

bool RetinueInfo::CanPromote() const {
    // Without a record there is no present step, so this test must come before the step's
    // materials are read.
    if (!RetinueStarBase || MaxStar()) return false;
    return std::ranges::all_of(RetinueStarBase->item.material,
                               [](const auto& cost) { return Rules::IsEnough(cost.ID, cost.Num); });
}

bool RetinueInfo::mDebrisMeet() const {
    return !UnHave() && Rules::IsEnough(RetinueBase->compoundItem.ID, RetinueBase->compoundItem.Num);
}

int RetinueInfo::SortID() const {
    if (!UnHave()) return RetinueBase->Rare;
    // Each weight outranks the smaller terms while the level stays below 100 and stars and rarity
    // below 10: rarity 4, 2 stars and level 35 in the line-up give 14235.
    return 100'000 * CanPromote() + 10'000 * InTheFormation + 1000 * RetinueBase->Rare + 100 * Star() + LV();
}

}  // namespace VurHotfixRunTime
