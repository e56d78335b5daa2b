#pragma once
#include "engine/Node.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// All traits that a follower can win, good and bad ones apart, ten to a page; the player draws the pages aside.
class CharacterPreview {
public:
    void Init(engine::Node* panel);
    void Show();
    void Close();

    // The page that comes to rest after the list was drawn to x.
    static int PageAt(float x, float width, int pages);

private:
    void RefreshCharacter(int propensity);
    void ShowPage(int page);
    float Width() const;  // of a page
    float PlaceOf(const engine::PointerEvent& event) const;
    void Drag(float finger);
    void EndDrag();

    engine::Ref<engine::Node> mPanel, mList;
    std::optional<TagTool> m_Tabs;
    UIGridTool m_CharacterItemContents;  // the pages
    int m_Count = 0;
    float mFinger = 0;  // where it was last
};

}  // namespace VurHotfixRunTime
