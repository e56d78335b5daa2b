#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}
struct PetListUpdateEvent;

// The character's window: each tab shows some of its pages side by side. What is worn, the attributes and the dresses
// are pages of the character's own.
//
//   OpenWindow("PackWnd", 1, 0);                     // the tab, and whose dresses the last tab shows
class PackWnd final : public WindowBase {
public:
    enum Tab { Attributes, Bag, Debris, Supplies, Clothing, kTabs };
    const char* BundleName() const override { return "BagWnd"; }
    void InitData(int tab, int64_t unitId);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI(int tab);
    void OnFollower(const RetinueEvent::RetinueUpdateEvent& event);
    void OnPet(const PetListUpdateEvent& event);

    std::optional<TagTool> mTags;
    std::map<std::string_view, WindowBase*> mPages;  // by their names, as they were first needed
    int mOpenIndex = Attributes;
    int64_t mOpenUnitID = 0;
};

}  // namespace VurHotfixRunTime
