#pragma once
#include "engine/Node.h"
#include "framework/events/EventListener.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// Shows one item of a price, beside its button: picture, name, held and needed. While shown, the numbers follow what
// the player owns; a touch opens the item's tip. The node is made from the shared template ResourceRow.
//
//   mCopper.Use(Find("Copper"));                                   // in AfterInit
//   mCopper.Show(row.ID, row.Num);                                 // item 0 hides the line
class CostLine final : public VurHotfixFramework::EventListener, public IconOwner {
public:
    void Use(engine::Node* line);
    void Show(int itemId, int64_t needed);
    void Hide() { Show(0, 0); }
    bool IsEnough() const;

private:
    void Refresh();
    void ShowTips();

    engine::Ref<engine::Node> mLine;
    engine::Ref<engine::Image> mIcon;
    engine::Ref<engine::Text> mName, mNum;
    int mItemId = 0;
    int64_t mNeeded = 0;
};

}  // namespace VurHotfixRunTime
