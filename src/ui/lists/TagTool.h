#pragma once
#include "engine/Node.h"

namespace engine {
struct PointerEvent;
}

namespace VurHotfixRunTime {

// A strip of tags of which one is chosen. Every child is a tag, with the pictures "Tag_Select" and "Tag_Bg" (or
// "Image_Page_Active" and "Image_Page_Normal"). Windows whose tabs show pages of their own are TabWindowBase.
//
//   mTags.emplace(Find("Tags"), [this](auto&) { ShowKind(mTags->GetSelectTagIndex()); });
class TagTool {
public:
    using VoidDelegate = std::function<void(engine::PointerEvent&)>;
    TagTool(engine::Node* strip, VoidDelegate handle);
    TagTool(const TagTool&) = delete;
    TagTool& operator=(const TagTool&) = delete;

    // Chooses a tag from code; the handler does not run.
    void Select(int index);
    static void SetTagType(engine::Node* tag, bool selected);
    engine::Node* Get(int index) const;
    int Count() const { return static_cast<int>(TagList.size()); }
    int GetSelectTagIndex() const { return mSelected; }  // -1: none
    engine::Node* GetSelectTagObj() const { return Get(mSelected); }

private:
    std::vector<engine::Ref<engine::Node>> TagList;
    int mSelected = -1;
    VoidDelegate Handle;
};

}  // namespace VurHotfixRunTime
