#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}
struct PetListUpdateEvent;

// The character's window: each tab shows one or two pages side by side. The pages for worn equipment, attributes and
// clothes lie in features/character.
//
//   OpenWindow("PackWnd", 1, 0);                     // the tab, and whose clothes the last tab shows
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
    std::map<std::string_view, WindowBase*> mPages;  // pages by class name, made when first needed
    int mOpenIndex = Attributes;
    int64_t mOpenUnitID = 0;
};

}  // namespace VurHotfixRunTime
