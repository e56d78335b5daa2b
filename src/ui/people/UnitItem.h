#pragma once
#include "engine/Node.h"
#include "framework/Provided.h"
#include "ui/pictures/IconOwner.h"

struct SkinBase;

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// What a head asks of the features above (Provided.h).
namespace Features {
struct FollowerLook {
    const ::SkinBase* skin = nullptr;  // null: there is no such follower
    int level = 0;
    int rare = 0;
    int star = 0;
    bool isOwned = true;
};
inline Provided<FollowerLook(int64_t rid)> GetRetinueInfo = OrPending("RetinueController::GetRetinueInfo");
}  // namespace Features

// The marks that a head can show: the children "Select", "Alert", "Exist" and "Hopeless".
enum class EUnitMark { Picked, Dot, InLineUp, BrokenDown };

// The head of the player or a follower with level, frame and stars. It fills a node made from one of the shared
// templates UnitCell, FollowerCell and OwnerCell, or any other with children of the same names.
class UnitItem : public IconOwner {
public:
    explicit UnitItem(engine::Node* unitGo);
    // Shows who has this number. 0: nobody, 1: the player, else a follower.
    void RefreshData(int64_t uid);
    // Shows a follower, in grey when the player does not own him.
    void ShowFollower(const Features::FollowerLook& follower);
    // Shows or hides a mark; a head without it stays as it is.
    void Mark(EUnitMark mark, bool shown);
    void Dispose();

    engine::Ref<engine::Node> UnitGo;

private:
    void ShowTopGrade(int grade);

    engine::Ref<engine::Image> mBg, mUnitIcon;
    engine::Ref<engine::Text> mLevel;
};

// The heads of a list, each made when its cell is first shown:
//
//   mHeads.Of(cell).RefreshData(rid);
class UnitItems {
public:
    UnitItem& Of(engine::Node* cell);
    void Dispose();  // called when the window closes

private:
    std::map<engine::Node*, std::unique_ptr<UnitItem>> mUnits;
};

}  // namespace VurHotfixRunTime
