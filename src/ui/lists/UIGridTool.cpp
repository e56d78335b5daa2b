/*
 * Keeps a list of like nodes below one root and clones further ones from a template when a caller
 * wants more than there are. Surplus nodes are switched off rather than destroyed, so a later,
 * longer list can use them again. The paired variant holds two such grids: filling them or adding
 * a pair sets up the leaders and followers, and the per-frame update then moves the followers.
 */
#include "ui/lists/UIGridTool.h"

#include "engine/Time.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

// A null root leaves the grid empty, and Add() then only logs an error. mCount starts at the child
// count so that the first GenerateElem also reaches the children taken over here.
UIGridTool::UIGridTool(engine::Node* rootGo, engine::Node* templateGo, bool isGetChild) {
    if (!rootGo) return;
    mRootGo = rootGo;
    mTemplateGo = templateGo ? templateGo : rootGo->Child(0);
    mCount = static_cast<int>(rootGo->ChildCount());
    if (!isGetChild) return;
    for (const auto& child : rootGo->Children()) mElemList.emplace_back(child.get());
}

// With 3 elements and mCount 3, GenerateElem(5) switches on 0 to 2 and clones 3 and 4.
// GenerateElem(2) after that still runs to the old count of 5, which is how 2 to 4 get switched
// off.
void UIGridTool::GenerateElem(int count) {
    for (int index = 0; index < std::max(count, mCount); ++index) {
        if (index >= Count())
            Add();
        else if (mElemList[static_cast<size_t>(index)])
            mElemList[static_cast<size_t>(index)]->SetActive(index < count);
    }
    mCount = count;
}

engine::Node* UIGridTool::Add() {
    if (!mTemplateGo || !mRootGo) {
        Logger::LogError("TemplateGo is null!");
        return nullptr;
    }
    engine::Node* element = mTemplateGo->Clone(mRootGo);
    // The number is the count before the clone joins the list, so the fourth "Row" is named
    // "Row3".
    element->SetName(mTemplateGo->Name() + std::to_string(Count()));
    element->SetActive(true);
    mElemList.emplace_back(element);
    return element;
}

void UIGridTool::Add(engine::Node* element) {
    if (!element || !mRootGo) return;
    element->SetParent(mRootGo, false);
    mElemList.emplace_back(element);
}

engine::Node* UIGridTool::Get(int index) const {
    return index >= 0 && index < Count() ? mElemList[static_cast<size_t>(index)].get() : nullptr;
}

// Searches by sibling index, which differs from the list index when the root has other children,
// such as a template that is not in the list.
engine::Node* UIGridTool::GetFormIndex(int index) const {
    for (const auto& element : mElemList)
        if (element && element->SiblingIndex() == index) return element;
    return nullptr;
}

void UIGridTool::MoveToLast(int index) {
    engine::Node* element = Get(index);
    if (!element) return;
    // Changes the list and the sibling order together; moving A of A, B, C gives B, C, A in both.
    RemoveAt(index);
    mElemList.emplace_back(element);
    element->SetAsLastSibling();
}

// Takes the element off the list only; its node stays below the root.
void UIGridTool::RemoveAt(int index) {
    if (index >= 0 && index < Count()) mElemList.erase(mElemList.begin() + index);
}

void UIGridTool::RemoveEx(engine::Node* element) {
    std::erase_if(mElemList, [element](const auto& one) { return one.get() == element; });
}

void UIGridTool::Remove(engine::Node* element) {
    RemoveEx(element);
    if (element) element->Destroy();
}

void UIGridTool::Clear() {
    // The list is emptied before the first Destroy, so code that runs during the destruction finds
    // no dying elements in it.
    for (const auto& element : std::exchange(mElemList, {}))
        if (element) element->Destroy();
    mCount = 0;
}

void UIGridToolEx::GenerateElem(int count) {
    for (UIGridTool& grid : uIGrids) grid.GenerateElem(count);
    StartAnimation(0);
}

void UIGridToolEx::AddChild(engine::Node* child, engine::Node* echild) {
    // Both are taken off first, so adding a pair again moves it to the end of the lists instead of
    // listing it twice.
    uIGrids[0].RemoveEx(child);
    uIGrids[1].RemoveEx(echild);
    uIGrids[0].Add(child);
    uIGrids[1].Add(echild);
    StartAnimation(0);
}

// Pairs elements by sibling index and staggers their starts: with interval 0.1 and baseTime 0.5,
// the pair at index 3 starts 0.8 seconds from now. A missing partner is stored as null, and Update
// skips that pair.
void UIGridToolEx::StartAnimation(float interval, float baseTime) {
    mFollowing.clear();
    for (int index = 0; index < uIGrids[0].Count(); ++index)
        mFollowing.push_back({uIGrids[0].GetFormIndex(index), uIGrids[1].GetFormIndex(index),
                              engine::Time::UnscaledNow() + static_cast<float>(index) * interval + baseTime});
}

void UIGridToolEx::Update() {
    for (const Following& one : mFollowing) {
        if (!one.leader || !one.follower || engine::Time::UnscaledNow() < one.begins) continue;
        const engine::Vec3 place = one.follower->Position();
        // Each call covers 30% of the distance left, so 100 units become 70, then 49. Pairs are
        // not dropped on arrival, so a follower keeps tracking a leader that moves later.
        one.follower->SetPosition(place + (one.leader->Position() - place) * 0.3f);
    }
}

void UIGridToolEx::Clear() {
    StopAnimation();
    for (UIGridTool& grid : uIGrids) grid.Clear();
}

}  // namespace VurHotfixRunTime
