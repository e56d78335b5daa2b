#pragma once
#include "engine/Node.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// Shows all traits that a follower can win, good and bad ones apart. The player drags the pages of ten sideways.
class CharacterPreview {
public:
    void Init(engine::Node* panel);
    void Show();
    void Close();

    // Returns the page at which the list comes to rest after it was dragged to x.
    static int PageAt(float x, float width, int pages);

private:
    void RefreshCharacter(int propensity);
    void ShowPage(int page);
    float Width() const;  // width of a page
    float PlaceOf(engine::Vec2 finger) const;
    void Drag(float finger);
    void EndDrag();

    engine::Ref<engine::Node> mPanel, mList;
    std::optional<TagTool> m_Tabs;
    UIGridTool m_CharacterItemContents;  // the pages
    int m_Count = 0;
    float mFinger = 0;  // last x of the finger
};

}  // namespace VurHotfixRunTime
