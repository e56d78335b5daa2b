#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Asks, before a strengthened piece is replaced by one that is not, whether the new piece takes the strengthening over.
// Closing the question puts nothing on.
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
    Item m_ItemData1, m_ItemData2;  // the worn piece, the new piece
    Answer m_callback;
};

}  // namespace VurHotfixRunTime
