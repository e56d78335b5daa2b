#pragma once
#include "framework/Provided.h"
#include "rules/Player.h"
#include "tables/Codes.h"

// Checks that windows and controllers make before a request. Each tells the player why it fails.
//
//   if (CheckUnlocked(ClientBuildingType::Guild)) Game::WindowsMgr().ShowWindow<GuildWnd>();
//   AskToPay(kGold, 20, "花费 20 金币刷新商店？", [this] { ReqRefresh(); });
//   WithEnough(kCopper, price, [this] { ReqStrengthen(); });
namespace VurHotfixRunTime {

// What the checks ask of the features above (Provided.h).
namespace Features {
// Returns whether a part of a feature is still locked for the player; a part without a row in FunctionBase never is.
inline Provided<bool(ClientBuildingType type, int index)> IsLocked = OrPending("FunctionController::GetFunctionOpen");
// Offers to sell the player what he lacks, and runs `then` after the purchase.
inline Provided<void(int itemId, int64_t needed, std::function<void()> then)> OfferToBuy =
    OrPending("BuyingTipsController::BuyItems");
}  // namespace Features

bool CheckUnlocked(ClientBuildingType type, int index = 0);
// Returns whether the player owns this many of an item; item 0 passes. If not, shows the text with its name as {0}.
bool CheckAfford(int itemId, int64_t needed, int textId = 30026);
// Returns "300铜币", for texts whose {0} also names the money. Most texts name it themselves.
std::string Amount(int itemId, int64_t count);
// Asks the question if the player can pay the price. When he confirms, checks the price again and runs `request`.
void AskToPay(int itemId, int64_t price, const std::string& question, std::function<void()> request);
// Runs `then` when the player has enough. Otherwise he is offered to buy what is missing, or copper for gold, and
// `then` runs after the purchase.
void WithEnough(int itemId, int64_t needed, std::function<void()> then);

}  // namespace VurHotfixRunTime
