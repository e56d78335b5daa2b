#pragma once
#include "engine/Node.h"
#include "framework/events/EventListener.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// One thing that something costs, beside its button: picture, name, held and needed. It follows what the player owns
// while it is shown; a touch tells what the thing is. Its node is made from the shared template ResourceRow.
//
//   mCopper.Use(Find("Copper"));                                   // in AfterInit
//   mCopper.Show(row.ID, row.Num);                                 // an item of 0 hides it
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
