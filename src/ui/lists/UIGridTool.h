#pragma once
#include "engine/Node.h"
#include "startup/basics/TimeManager.h"

namespace VurHotfixRunTime {

// A short list of equal elements below one node: cloned from a template as needed, switched off when there are too many
// and used again. Long lists are engine::RecyclingList with cells of LoopItemIndex.
//
//   mRows = UIGridTool(Find("Rows"), Find("Row"));           // in AfterInit; the template may be the first child
//   mRows.GenerateElem(count);
//   mRows.Fill(rewards, [this](engine::Node* row, const Reward& reward, int index) { ... });      // makes and fills
class UIGridTool {
public:
    UIGridTool() = default;
    UIGridTool(engine::Node* rootGo, engine::Node* templateGo, bool isGetChild = true);

    // Shows this many elements.
    void GenerateElem(int count);
    // Shows one element for each entry, filled by `show`.
    template <class List, class Show>
    void Fill(const List& entries, Show show) {
        GenerateElem(static_cast<int>(std::size(entries)));
        int index = 0;
        for (const auto& entry : entries) {
            if (engine::Node* element = Get(index)) show(element, entry, index);
            ++index;
        }
    }

    engine::Node* Add();
    void Add(engine::Node* element);
    int Count() const { return static_cast<int>(mElemList.size()); }
    engine::Node* Get(int index) const;
    // Returns the element that stands at this place among its parent's children.
    engine::Node* GetFormIndex(int index) const;
    void MoveToLast(int index);
    void RemoveAt(int index);
    void RemoveEx(engine::Node* element);
    void Remove(engine::Node* element);  // removes and destroys the element
    void Clear();                        // removes and destroys all elements

private:
    engine::Ref<engine::Node> mRootGo, mTemplateGo;
    std::vector<engine::Ref<engine::Node>> mElemList;
    int mCount = 0;
};

// Two grids with as many elements each: every element of the second glides to its partner in the first.
class UIGridToolEx {
public:
    UIGridToolEx(engine::Node* root1, engine::Node* template1, engine::Node* root2, engine::Node* template2)
        : uIGrids{UIGridTool(root1, template1), UIGridTool(root2, template2)} {}
    UIGridTool& operator[](int index) { return uIGrids.at(static_cast<size_t>(index)); }

    void GenerateElem(int count);
    void AddChild(engine::Node* child, engine::Node* echild);
    void StartAnimation(float interval, float baseTime = 0);
    void StopAnimation() { mFollowing.clear(); }
    void Update();  // the owner calls it every frame
    void Clear();

private:
    struct Following {
        engine::Ref<engine::Node> leader, follower;
        double begins;  // when the follower starts to move, in real seconds
    };
    std::array<UIGridTool, 2> uIGrids;
    std::vector<Following> mFollowing;
};

}  // namespace VurHotfixRunTime
