#pragma once
#include "engine/Task.h"
#include "features/equipment/PiecePlace.h"
#include "framework/ControllerBase.h"

namespace Msg {
struct InlayData;
struct OrnamentCostEquip;
struct OrnamentCostItem;
enum class EquipWashType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// Sends the player's requests to the smith. Changed pieces come with the bags and the followers; EquipWndEvent tells
// how a request went.
class EquipController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    // Keeps a piece that the player brings from another window: the page that opens next begins with it.
    void SetBrought(std::shared_ptr<ItemData> piece) { mBrought = std::move(piece); }
    std::shared_ptr<ItemData> TakeBrought() { return std::exchange(mBrought, nullptr); }

    void ReqEquipIntensify(const PiecePlace& piece);
    // Sets gems in a piece. Returns false if the request was not sent.
    bool ReqEquipInlay(const PiecePlace& piece, std::vector<std::shared_ptr<Msg::InlayData>> gems);
    void ReqEqiupRemoveGem(const PiecePlace& piece, int socket);
    void ReqEqiupMelting(std::vector<int> cells);  // cells of the main bag, also for ReqEquipMix
    void ReqEquipMix(std::vector<int> cells);
    void ReqBagEquipWash(Msg::EquipWashType type, const PiecePlace& piece);
    void ReqBagChipMixed(int itemId, int count);  // itemId: the chip; count: how many items to make

    // ---- Requests for ornaments
    void ReqOrnamentIntensify(const PiecePlace& ornament, std::vector<std::shared_ptr<Msg::OrnamentCostEquip>> equips,
                              std::vector<std::shared_ptr<Msg::OrnamentCostItem>> items);
    void ReqOrnamentWash(const PiecePlace& ornament);
    void ReqOrnamentWashSave(const PiecePlace& ornament, bool isSave);
    void ReqOrnamentBatchInfo(const PiecePlace& ornament);
    void ReqOrnamentBatchWash(const PiecePlace& ornament);
    void ReqOrnamentBatchSave(const PiecePlace& ornament, int result);
    void ReqOrnamentBatchLock(const PiecePlace& ornament, int line, bool isLock);

private:
    struct Replies;
    std::shared_ptr<ItemData> mBrought;
    engine::TaskScope mShowing;
};

}  // namespace VurHotfixRunTime
