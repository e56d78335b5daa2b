#include "features/inventory/DressBest.h"

#include "features/equipment/PiecePlace.h"
#include "features/equipment/PutOn.h"
#include "framework/commands/Requests.h"
#include "protocol/Items.h"
#include "startup/basics/Dictionary.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr float kForNews = 1;  // seconds to wait for the changed piece

std::pair<int, int> Worth(const ItemData& item) {
    constexpr int kFirstOrnament = 7;
    const Msg::EquipData* piece = item.Item ? item.Item->EquipData.get() : nullptr;
    if (!piece) return {};
    return item.Part >= kFirstOrnament ? std::pair(piece->Slv, piece->Quality) : std::pair(piece->FightVal, 0);
}

}  // namespace

std::vector<std::shared_ptr<ItemData>> DressBest(const std::vector<std::shared_ptr<ItemData>>& worn,
                                                 const std::vector<std::shared_ptr<ItemData>>& candidates) {
    Dictionary<int, std::shared_ptr<ItemData>> now, best;
    for (const auto& item : worn)
        if (item->Part) now.Set(item->Part, item);
    for (const auto& item : candidates) {
        if (!item->Part) continue;
        const auto& rival = best.Contains(item->Part) ? best.Get(item->Part) : now.Get(item->Part);
        if (!rival || Worth(*item) > Worth(*rival)) best.Set(item->Part, item);
    }
    return best.Values();
}

void Dressing::Begin(const std::vector<std::shared_ptr<ItemData>>& pieces, int64_t owner) {
    mOwner = owner;
    mPieces.assign(pieces.begin(), pieces.end());
    mIsAllRefused = !pieces.empty();
    PutOnNext();
}

void Dressing::OnAnswer(bool isRefused) {
    if (!mIsOn) return;
    mIsAllRefused = mIsAllRefused && isRefused;
    PutOnNext();
}

void Dressing::Update(float deltaTime) {
    if (mIsOn && !Requests::IsOpen(mRequest) && (mWait -= deltaTime) <= 0) OnAnswer(true);
}

void Dressing::PutOnNext() {
    constexpr int kWorn = 818;
    std::erase_if(mPieces, [](const auto& piece) { return !PlaceOf(*piece); });  // drops pieces that left their cells
    if (mPieces.empty() && !mIsAllRefused) TipsWnd::ShowText(kWorn);
    mIsOn = !mPieces.empty() && ReqPutOn(*mPieces.front(), mOwner, false);
    mRequest = Requests::Count();
    mWait = kForNews;
    if (mIsOn) mPieces.pop_front();
}

}  // namespace VurHotfixRunTime
