#pragma once
#include "features/equipment/OwnerColumn.h"
#include "features/equipment/WornEquip.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct GemInfo;
struct SysItemSlot;
}  // namespace Msg

namespace VurHotfixRunTime {

// The smithy's page of gems: the player tries gems of the gem pack in the free sockets of a worn piece, and sets them
// together. A set gem comes out for a price.
class EquipMentMosaic final : public WindowBase {
protected:
    const char* BundleName() const override { return "EquipMentWnd_Mosaic"; }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void ShowPiece();
    void ShowAttributes();
    void ShowGems();
    void ShowSocket(int socket);
    const Msg::GemInfo* Socket(int socket) const;  // a socket of the chosen piece; null past the last one
    void RefreshPreview();
    bool HasGemLeft(const Msg::SysItemSlot& stack) const;
    void OnGem(ItemBox& box);
    void SetPreviewGem(const Item& gem);
    void OnSocket(int socket);
    void Unload(int socket);
    void Mosaic();
    void OnEquipGemUpdate();
    void GemMixCallBack();

    OwnerColumn mOwners;
    WornEquip mWorn;
    ItemList mGems;
    Rows mBase, mExtra;  // the piece's attributes
    std::optional<TagTool> mTags;
    std::map<int, Item> mPreview;  // gems tried and not set yet, by socket
    WaitButton mWait;
    bool mIsRemoving = false;
    bool mIsStale = false;
};

}  // namespace VurHotfixRunTime
