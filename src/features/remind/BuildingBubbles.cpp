/*
 * Keeps a list of buildings that wait for the player and shows their bubbles in turn. Open only
 * adds to the list; the bubble appears when Update finds the interval over, whereas Remove moves
 * on at once.
 */
#include "features/remind/BuildingBubbles.h"

#include "features/remind/BubbleBuilding.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

void BuildingBubbles::AddHolder(Build_Bubble main, engine::Node* plate) {
    const BubbleBuilding* building = BubbleBuilding::Find(main);
    BubbleHint& holder = mBubbleAlerts[main];
    if (building && !holder)
        holder = BubbleHint(plate, building->text ? CommonHelper::GetTranslate(building->text) : "");
}

void BuildingBubbles::Open(Build_Bubble main) {
    const BubbleBuilding* building = BubbleBuilding::Find(main);
    if (!building || building->IsEntered() || std::ranges::count(OpenBubbles, main)) return;
    OpenBubbles.push_back(main);
}

void BuildingBubbles::Remove(Build_Bubble main) {
    if (std::erase(OpenBubbles, main)) Change();
}

void BuildingBubbles::Update(float deltaTime) {
    ShowTime += deltaTime;
    // The time runs on while the list is empty, so a building opened after a long pause gets its
    // bubble at the next Update.
    if (ShowTime >= Interval && !OpenBubbles.empty() && !mBubbleAlerts.Empty()) Change();
}

void BuildingBubbles::Change() {
    ShowTime = 0;
    ++Index;
    NextBubble();
}

// Shows the bubble of the next building that has a plate. If there is no such building, the last bubble fades out.
void BuildingBubbles::NextBubble() {
    // Tries each entry at most once, so the loop ends even if no building has a plate. With three
    // entries, an Index of 3 wraps round to 0.
    for (size_t tries = 0; tries < OpenBubbles.size(); ++tries, ++Index) {
        if (Index >= OpenBubbles.size()) Index = 0;
        if (mShowBubble) mShowBubble->UnShow(false);
        mShowBubble = mBubbleAlerts.Find(OpenBubbles[Index]);
        if (!mShowBubble || !*mShowBubble) continue;
        return mShowBubble->UnShow(true);
    }
}

}  // namespace VurHotfixRunTime
