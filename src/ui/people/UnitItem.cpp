/*
 * Draws the head of nobody, the player or a follower into one node, whose picture and level
 * children are looked up once on construction. The number given to RefreshData decides the path:
 * followers are looked up and drawn by their own method, the other two cases here. Since a head is
 * used again for different units, each path also resets what the one before may have left, such as
 * stars, grey or the top grade.
 */
#include "ui/people/UnitItem.h"

#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "rules/Player.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kCommonImage = "CommonImage";

void SetText(const engine::Ref<engine::Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}

}  // namespace

UnitItem::UnitItem(engine::Node* unitGo)
    : UnitGo(unitGo),
      mBg(Utility::GameObj::Find<engine::Image>(unitGo, "Bg")),
      mUnitIcon(Utility::GameObj::Find<engine::Image>(unitGo, "UnitIcon")),
      mLevel(Utility::GameObj::Find<engine::Text>(unitGo, "Level")) {}

void UnitItem::RefreshData(int64_t uid) {
    constexpr int64_t kNobody = 0, kPlayer = 1;
    if (uid != kNobody && uid != kPlayer) return ShowFollower(Features::GetRetinueInfo(uid));
    const int grade = uid == kPlayer ? Features::PlayerTopGrade() : 0;
    ShowTopGrade(grade);
    ShowStars(Utility::GameObj::Find(UnitGo, "StarPart"), 0);
    UIHelper::GreyImage(mUnitIcon, false);
    if (uid == kNobody) {
        // Has to come before SetPicture: it releases this head's pictures, and afterwards would
        // take the new frame away as well.
        Dispose();
        SetPicture(mBg, kCommonImage, "headkuang2");
        return;
    }
    const auto* skin = Features::PlayerSkin();
    SetIcon(mUnitIcon, EIconType::Unit, skin ? skin->icon : "");
    // A top grade replaces the level, so grade 5 shows "+5"; at grade 0 the plain level is
    // written.
    SetText(mLevel,
            grade ? engine::Format("<color=#FFD673>+{0}</color>", grade) : std::to_string(Features::PlayerLevel()));
    if (Features::IsTransfer())
        SetPicture(mBg, "LineageLogo", "headkuang2_F");
    else
        SetPicture(mBg, kCommonImage, "headkuang2_o");
}

// Shows a picture behind the portrait for a top grade (beyond the highest level); another one from grade 100 on.
void UnitItem::ShowTopGrade(int grade) {
    // Grade 0 hides both pictures, 1 to 99 show "BeyondBg2", and 100 or more show "BeyondBg1".
    constexpr int kGreat = 100;
    Utility::GameObj::SetActive(Utility::GameObj::Find(UnitGo, "BeyondBg2"), grade > 0 && grade < kGreat);
    Utility::GameObj::SetActive(Utility::GameObj::Find(UnitGo, "BeyondBg1"), grade >= kGreat);
}

void UnitItem::ShowFollower(const Features::FollowerLook& follower) {
    ShowTopGrade(0);
    // An unknown follower has no skin and so gets an empty icon name, and its level stays blank
    // below.
    SetIcon(mUnitIcon, EIconType::Unit, follower.skin ? follower.skin->icon : "");
    UIHelper::GreyImage(mUnitIcon, !follower.isOwned);
    SetText(mLevel, follower.skin && follower.isOwned ? std::to_string(follower.level) : "");
    ShowStars(Utility::GameObj::Find(UnitGo, "StarPart"), follower.star);
    const auto* frame = CommonHelper::GetItemImageBase(follower.rare);
    SetPicture(mBg, kCommonImage, frame ? frame->ReHeadBG : "headkuang2");
}

void UnitItem::Mark(EUnitMark mark, bool shown) {
    // Indexed by the value of EUnitMark, so the order must match the enum: Dot is 1 and gives
    // "Alert".
    constexpr const char* kNames[]{"Select", "Alert", "Exist", "Hopeless"};
    SetDot(UnitGo, shown, kNames[static_cast<size_t>(mark)]);
}

// The node and its children stay known, so RefreshData can fill the head again afterwards.
void UnitItem::Dispose() {
    ReleaseIcons();
    SetText(mLevel, "");
}

UnitItem& UnitItems::Of(engine::Node* cell) {
    auto& unit = mUnits[cell];
    // The key is a bare address, which a later node may get again. Comparing it with the head's
    // own reference makes a new head when the old one no longer refers to this cell.
    if (!unit || unit->UnitGo != cell) unit = std::make_unique<UnitItem>(cell);
    return *unit;
}

// The heads stay in the map; only their icons and level texts are cleared.
void UnitItems::Dispose() {
    for (const auto& [cell, unit] : mUnits) unit->Dispose();
}

}  // namespace VurHotfixRunTime
