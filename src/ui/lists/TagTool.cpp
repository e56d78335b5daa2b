#include "ui/lists/TagTool.h"

#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

TagTool::TagTool(engine::Node* strip, VoidDelegate handle) : Handle(std::move(handle)) {
    if (!strip) return;
    for (const auto& tag : strip->Children()) {
        const int index = Count();
        TagList.emplace_back(tag.get());
        PointerListener::Get(tag.get())->click.Add([this, index](engine::PointerEvent& event) {
            Select(index);
            if (Handle) Handle(event);
        });
    }
    if (!TagList.empty()) mSelected = 0;
}

void TagTool::Select(int index) {
    mSelected = Get(index) ? index : -1;
    for (int one = 0; one < Count(); ++one) SetTagType(Get(one), one == mSelected);
}

void TagTool::SetTagType(engine::Node* tag, bool selected) {
    if (!tag) return;
    for (const char* name : {"Tag_Select", "Image_Page_Active"})
        Utility::GameObj::SetActive(tag->FindChild(name), selected);
    for (const char* name : {"Tag_Bg", "Image_Page_Normal"})
        Utility::GameObj::SetActive(tag->FindChild(name), !selected);
}

engine::Node* TagTool::Get(int index) const {
    return index >= 0 && index < Count() ? TagList[static_cast<size_t>(index)].get() : nullptr;
}

}  // namespace VurHotfixRunTime
