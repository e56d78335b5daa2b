/*
 * Runs the shared part of the skill pages: a list of skills and a bar of kPlaces places, with
 * dragging from the list to the bar and along it. The page keeps no copy of the bar; it asks
 * SkillController again whenever it draws or handles a click or drop. Changes go to the
 * controller, whose events lead back to Refresh, and that draws list, details and bar anew.
 * Derived pages supply the listed skills, the details of the chosen one, and the rules for
 * training and moving.
 */
#include "features/skills/SkillPage.h"

#include "features/character/CharacterDataController.h"
#include "features/skills/SkillCell.h"
#include "features/skills/SkillController.h"
#include "features/skills/skillWndEvent.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/lists/DragCopy.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

SkillController& Skills() { return Game::Get<SkillController>(); }

}  // namespace

void SkillPage::AfterInit() {
    constexpr int kDragItHere = 590;
    mSkills.Use(Find("Content"));
    mSkills.OnSelect([this](int64_t id) { ShowChosen(static_cast<int>(id)); });
    mPlaces.clear();
    for (int place = 0; place < SkillController::kPlaces; ++place) {
        engine::Node* node = mPlaces.emplace_back(Find(engine::Format("position{0}", place + 1)));
        RegisterEventClick(Find("SkillAdd", node), [] { TipsWnd::ShowText(kDragItHere); });
        // The handler keeps the place and looks up the skill at the time of the click, because the
        // bar changes long after the buttons were set up.
        RegisterEventClick(Find("SkillCancel", node), [this, place] {
            const int skill = Skills().SkillAt(mUseType, place);
            if (skill && MustStay(place)) return TipsWnd::ShowTips("战斗中至少需要一个技能！");
            if (skill) Skills().TakeOutSkill(skill);
        });
    }
    mEffects = AddComponent<WndPlayEffectComponent>();
}

// The events can only be heard from here on, so the Refresh at the end draws what changed before
// the page was shown.
void SkillPage::AfterShow() {
    Listen<skillWndEvent::AddSkillSlot>(&SkillPage::OnAdded);
    Listen<skillWndEvent::DelSkillSlot>(&SkillPage::Refresh);
    Listen<skillWndEvent::SkillTraining>(&SkillPage::Refresh);
    Listen<skillWndEvent::SkillInfo>(&SkillPage::Refresh);
    Listen<OwnedEvent>(&SkillPage::Refresh);
    Refresh();
}

void SkillPage::BeforeClose() {
    // An arrival that was not drawn yet is forgotten, or its effect would play when the page opens
    // the next time.
    mAdded = 0;
    mSkills.Deselect();
}

void SkillPage::OnAdded(const skillWndEvent::AddSkillSlot& event) {
    // Pages for fights and camps hear the same event, so the bar is compared first. mAdded must be
    // set before Refresh, which reaches ShowPlace, where the effect is started.
    if (event.UseType == mUseType) mAdded = event.SkillID;
    Refresh();
}

void SkillPage::Refresh() {
    const auto* row = UnitSkillBaseManager::instance().Find(Game::Get<CharacterDataController>().UnitID());
    if (!row) return;
    mSkills.Fill(ListedSkills(*row), std::identity(),
                 [this](engine::Node* cell, int skillID) { ShowSkill(cell, skillID); });
    // A choice made earlier survives the refill, but its details may be out of date, so they are
    // drawn again.
    if (mSkills.Selected() == Rows::kNone)
        mSkills.SelectFirst();
    else
        ShowChosen(static_cast<int>(mSkills.Selected()));
    for (int place = 0; place < SkillController::kPlaces; ++place) ShowPlace(place);
    Skills().InitializeData();
}

void SkillPage::ShowSkill(engine::Node* cell, int skillID) {
    const auto skill = Skills().Find(skillID);
    // PlaceOf gives a negative number for a skill that is on no bar; place 0 is a real place,
    // hence >= 0.
    const bool isInBar = Skills().PlaceOf(skillID) >= 0, isOpen = skill && skill->IsOpen;
    ShowSkillCell(*this, cell, skillID, skill.get());
    if (mUseType == SkillController::kCamp) SetActive("Exp", false, cell);  // camp skills are not trained
    SetActive("Config", isInBar, cell);
    SetDot(cell, isOpen && CanTrain(skillID), "Alert");
    // A skill that is already on the bar cannot be dragged from the list a second time; it is
    // moved from its place on the bar instead.
    const bool mayDrag = isOpen && !isInBar;
    // The values are captured as they were when the cell was drawn, so the cell has to be drawn
    // again after a change of the bar. A drop outside the bar gives place -1 and does nothing.
    OnDragCopy(cell, mayDrag ? gameObject() : nullptr, [this, skillID, mayDrag](engine::Node* over) {
        const int place = PlaceUnder(over);
        if (mayDrag && place >= 0) Skills().PutSkill(skillID, place);
    });
}

void SkillPage::ShowPlace(int place) {
    constexpr int kHasRoom = 15, kArrived = 10;  // ids in UIEffectBase
    engine::Node *node = mPlaces[static_cast<size_t>(place)], *glow = Find("EffectParent", node);
    // 0 stands for an empty place. The row and the record are then missing too, which empties
    // icon, name and level below.
    const int skillID = Skills().SkillAt(mUseType, place);
    const auto* row = SkillBaseManager::instance().Find(skillID);
    const auto skill = Skills().Find(skillID);
    SetIcon("Image_Icon", EIconType::Skill, row ? row->Icon : "", node);
    SetText("Text_Name", row ? row->Name : "", node);
    SetText("Text_Level", skill ? engine::Format("Lv.{0}", skill->Level) : "", node);
    SetActive("SkillAdd", !skillID, node);
    SetActive("SkillCancel", skillID != 0, node);
    // mAdded is cleared as soon as its place is found, so the next Refresh does not repeat the
    // effect. A filled place without an arrival falls through the branches and keeps the effect it
    // has, so a Refresh that follows at once does not cut the arrival short.
    if (skillID && skillID == mAdded) {
        mAdded = 0;
        mEffects->PlayEffect(kArrived, glow);
    } else if (!skillID && Skills().HasRoom(mUseType)) {
        mEffects->PlayEffect(kHasRoom, glow);
    } else if (!skillID) {
        mEffects->ClearItemEffect(glow);
    }
    const bool mayMove = skillID && MayMove(place);
    OnDragCopy(node, mayMove ? gameObject() : nullptr, [this, skillID, mayMove](engine::Node* over) {
        const int target = PlaceUnder(over);
        // Both ends must allow the move: mayMove covers the place where the drag began,
        // MayMove(target) the one under the pointer.
        if (mayMove && target >= 0 && MayMove(target)) Skills().MoveSkill(skillID, target);
    });
}

// Returns true for the only skill on the fight bar: without any skill, the player could choose nothing in fights.
bool SkillPage::MustStay(int place) const {
    // The camp bar may be emptied completely, so the rule ends here for it.
    if (mUseType != SkillController::kFight) return false;
    for (int other = 0; other < SkillController::kPlaces; ++other)
        if (other != place && Skills().SkillAt(mUseType, other)) return false;
    return true;
}

int SkillPage::PlaceUnder(engine::Node* node) const {
    // The pointer may be over a child of a place, such as its icon, so the parents count too. A
    // null node matches no place and gives -1.
    const auto place = std::ranges::find_if(mPlaces, [node](engine::Node* one) { return node && node->IsBelow(one); });
    return place == mPlaces.end() ? -1 : static_cast<int>(place - mPlaces.begin());
}

}  // namespace VurHotfixRunTime
