// Opens every window of the game on sample data, from the bundles that the build packed.
#include <gmock/gmock.h>

#include "framework/registry/Registry.h"
#include "support/Preview.h"

namespace VurHotfixRunTime {

TEST(EveryWindow, OpensWithoutComplaint) {
    Preview preview;
    EXPECT_EQ(preview.Complaints(), "");

    int opened = 0;
    for (const TypeDescriptor* type : Registry::AllOf(typeid(WindowBase))) {
        if (!type->make) continue;
        preview.Complaints();
        for (const char* time : {"new", "built again after it was destroyed"}) {
            WindowBase* window = WindowPreview::Show(type->name);
            WindowPreview::Settle();
            const bool stands = window && window->IsInited();
            Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
            WindowPreview::Settle();
            const std::string complaints = preview.Complaints();
            EXPECT_TRUE(stands && complaints.empty()) << type->name << ", " << time << '\n' << complaints;
            if (window) window->Destroy();
        }
        ++opened;
    }
    EXPECT_GT(opened, 0);
    RecordProperty("windows", opened);
}

}  // namespace VurHotfixRunTime
