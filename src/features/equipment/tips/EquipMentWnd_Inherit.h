#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// A strengthened piece is about to be replaced by one that is not: shall that one take the strengthening over? Who
// closes the question puts nothing on.
class EquipMentWnd_Inherit final : public WindowBase {
public:
    using Item = std::shared_ptr<ItemData>;
    using Answer = std::function<void(bool isInherit)>;
    EquipMentWnd_Inherit() { SetWindowType(EWindowType::Tips); }
    void InitData(Item worn, Item piece, Answer answer);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Reply(bool isInherit);

    ItemBox m_ItemBox1, m_ItemBox2;
    Item m_ItemData1, m_ItemData2;  // the worn one, the new one
    Answer m_callback;
};

}  // namespace VurHotfixRunTime
