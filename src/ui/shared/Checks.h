#pragma once
#include "framework/Provided.h"
#include "rules/Player.h"
#include "tables/Codes.h"

// What windows and controllers check before a request. Each tells the player why it says no.
//
//   if (CheckUnlocked(ClientBuildingType::Guild)) Game::WindowsMgr().ShowWindow<GuildWnd>();
//   AskToPay(kGold, 20, "花费 20 金币刷新商店？", [this] { ReqRefresh(); });
//   WithEnough(kCopper, price, [this] { ReqStrengthen(); });
namespace VurHotfixRunTime {

// What it asks of the features above (Provided.h).
namespace Features {
// Whether a part of a feature is still closed to the player; until that is known, all is open.
inline Provided<bool(ClientBuildingType type, int index)> IsLocked = OrPending("FunctionController::GetFunctionOpen");
// Sells the player what he lacks, and goes on then.
inline Provided<void(int itemId, int64_t needed, std::function<void()> then)> OfferToBuy =
    OrPending("BuyingTipsController::BuyItems");
}  // namespace Features

bool CheckUnlocked(ClientBuildingType type, int index = 0);
// Whether the player owns this many of an item or a currency. The text may name it with {0}.
bool CheckAfford(int itemId, int64_t needed, int textId = 30026);
// "300铜币": what a question says of its price.
std::string Amount(int itemId, int64_t count);
// The check, then the question, then the request; the price is checked again, for the question may stand for long.
void AskToPay(int itemId, int64_t price, const std::string& question, std::function<void()> request);
// Goes on when the player has enough. Else he is offered to buy what is missing, or copper for gold, and it goes on
// then.
void WithEnough(int itemId, int64_t needed, std::function<void()> then);

}  // namespace VurHotfixRunTime
