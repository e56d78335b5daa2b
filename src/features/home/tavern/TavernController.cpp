#include "features/home/tavern/TavernController.h"

#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/home/BuildingController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/hub/Meal.h"
#include "features/inventory/BagController.h"
#include "features/inventory/CellsInQuestion.h"
#include "features/remind/RemindController.h"
#include "features/stories/GossipController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/BuildCommands.h"
#include "protocol/Building.h"
#include "protocol/ErrorCode.h"
#include "protocol/Items.h"
#include "rules/Recipe.h"
#include "tables/catalogue/Home.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::RestaurantInfo;

namespace {

const AtLogin<L2C_RspBuildInfoCommand, &TavernController::ReqBuildInfo> sAtLogin{11};
const Provides sFeed(Features::Feed, [] { Game::Get<TavernController>().ReqRestaurantFeed(); });

int CountAt(const std::vector<int>& counts, int64_t index) {
    return index >= 0 && index < std::ssize(counts) ? counts[static_cast<size_t>(index)] : 0;
}
// Sets the count at this index; lengthens a list that is too short, up to `most` counts.
void SetCount(std::vector<int>& counts, int64_t index, int count, size_t most) {
    if (index < 0 || index >= static_cast<int64_t>(most)) return;
    counts.resize(std::max(counts.size(), static_cast<size_t>(index) + 1));
    counts[static_cast<size_t>(index)] = count;
}
size_t Meals() {
    const auto* row = TavernController::Restaurant();
    return row ? row->BuyCookCost.Cost.size() : 0;
}

void ShowFreeFood() {
    const auto* row = TavernController::Restaurant();
    if (!row) return;
    RewardItemWnd::TableItems food;
    for (const auto& dish : row->rewardItem.Reward) {
        food.emplace_back();
        food.back().ItemID = dish.RewardItem;
        food.back().Count = dish.RewardNum;
    }
    RewardItemWnd::ShowRewards(food);
}

}  // namespace

struct TavernController::Replies {
    static constexpr size_t kRooms = 3;
    static inline const Handlers sAll{
        On<L2C_RspBuildInfoCommand>{[](TavernController& me, const auto& reply) {
            if (!reply.RestaurantInfo) return;
            me.mRestaurantInfo = reply.RestaurantInfo;
            Game::EventMgr().Fire(TavernWndEvent::TavernInfoEvent{});
            me.FreeAlert();
            Game::Get<GossipController>().ReqStoryListInfo();
        }},
        On<L2C_RspRelaxCommand>{{.texts = {{10195, 12111}, {ErrorCode::Insufficient, 50}}},
                                [](TavernController& me, const auto& reply) {
                                    const int room = static_cast<int>(reply.RoomType);
                                    Records::Replace(me.mRestaurantInfo, [&](auto& info) {
                                        SetCount(info.Counts, room, reply.Count, kRooms);
                                    });
                                    Game::EventMgr().Fire(TavernWndEvent::TavernRelaxEvent{room});
                                    Game::Get<RetinueController>().RetinueTeamAlert();
                                }},
        On<L2C_RspGetFoodCommand>{[](TavernController& me, const auto& reply) {
            Records::Replace(me.mRestaurantInfo, [&](auto& info) { info.UpdateTime = reply.UpdateTime; });
            me.FreeAlert();
            ShowFreeFood();
            Game::EventMgr().Fire(TavernWndEvent::FreeFoodEvent{});
        }},
        On<L2C_RspCookCommand>{
            {.texts = {{ErrorCode::PackIsFull, 819}}},
            [](TavernController&, const auto&) { Game::EventMgr().Fire(TavernWndEvent::CookEvent{}); }},
        On<L2C_RspRestaurantCookIdCommand>{[](TavernController& me, const auto& push) { me.Learn(push.Ids); }},
        On<L2C_RspRestaurantEatCommand>{[](TavernController& me, const auto& reply) {
            constexpr int kServed = 136;
            Records::Replace(me.mRestaurantInfo,
                             [&](auto& info) { SetCount(info.EatTimes, reply.EatIdx, reply.EatTime, Meals()); });
            TipsWnd::ShowText(kServed);
            Game::EventMgr().Fire(TavernWndEvent::RestaurantEatEvent{});
        }},
        On<L2C_RspRestaurantEatFoodCommand>{[](TavernController&, const auto&) {
            constexpr int kEaten = 738;
            TipsWnd::ShowText(kEaten);
            Game::EventMgr().Fire(TavernWndEvent::RestaurantEatEvent{});
        }},
        On<L2C_RestaurantFeedCommand>{[](TavernController&, const auto&) {
            constexpr int kFed = 12115;
            TipsWnd::ShowText(kFed);
            Game::Get<RemindController>().EnterBubble(Build_Bubble::Tavern);
        }},
    };
};

void TavernController::Init() {
    constexpr int kHours = 1;  // row of ModuleBase
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kHours, [] { Game::Get<TavernController>().ReqBuildInfo(); });
}

void TavernController::Reset() {
    ControllerBase::Reset();
    mRestaurantInfo = nullptr;
    mNewMenuIDs.clear();
}

bool TavernController::IsFoodReady() const {
    return mRestaurantInfo && HeartBeatController::MSecond() >= mRestaurantInfo->UpdateTime;
}
int64_t TavernController::FoodTime() const { return mRestaurantInfo ? mRestaurantInfo->UpdateTime : 0; }
int TavernController::RelaxCount(int room) const {
    return mRestaurantInfo ? CountAt(mRestaurantInfo->Counts, room) : 0;
}
int TavernController::EatTimes(int dish) const {
    return mRestaurantInfo ? CountAt(mRestaurantInfo->EatTimes, dish) : 0;
}
std::vector<int> TavernController::MenuIDs() const {
    return mRestaurantInfo ? mRestaurantInfo->Ids : std::vector<int>();
}
bool TavernController::MenuMatching(int id) const {
    return mRestaurantInfo && std::ranges::count(mRestaurantInfo->Ids, id);
}

void TavernController::Learn(const std::vector<int>& recipes) {
    bool isNew = false;
    for (const int id : recipes)
        if (!MenuMatching(id)) isNew |= mNewMenuIDs.insert(id).second;
    Records::Replace(mRestaurantInfo, [&](auto& info) { info.Ids = recipes; });
    Game::EventMgr().Fire(TavernWndEvent::RestaurantCookIdEvent{isNew});
}

void TavernController::FreeAlert() const {
    Game::Get<RemindController>().SetSign(IsFoodReady(), Build_Bubble::Tavern, Build_Child::Subset_1);
}

const RestaurantBase* TavernController::Restaurant() {
    const auto* building = Game::Get<BuildingController>().GetBuildingInfo(Msg::BuildType::Restaurant);
    return building ? RestaurantBaseManager::instance().Find(building->Level) : nullptr;
}

std::vector<std::shared_ptr<ItemData>> TavernController::GetFood() {
    auto slots = Game::Get<BagController>().GetItemOfBagtypeAndMainType(Msg::BagTag::Box, ItemMainType::Nourriture);
    std::ranges::stable_sort(slots, {}, [](const auto& slot) { return slot->Item->ItemId; });
    std::vector<std::shared_ptr<ItemData>> food;
    for (const auto& slot : slots) {
        food.push_back(ItemData::Spawn());
        food.back()->Init(slot);
    }
    return food;
}

// ---- Requests

void TavernController::ReqBuildInfo() { SendCommand<C2L_ReqBuildInfoCommand>(); }
void TavernController::ReqGetFreeFood() {
    mFreeFood.SendAwaiting<L2C_RspGetFoodCommand>([] { SendCommand<C2L_ReqGetFoodCommand>(); });
}
void TavernController::ReqRestaurantFeed() {
    mFeed.SendAwaiting<L2C_RestaurantFeedCommand>([] { SendCommand<C2L_RestaurantFeedCommand>(); });
}

void TavernController::ReqRelax(int room) {
    SendCommand<C2L_ReqRelaxCommand>([room](auto& request) { request.RoomType = static_cast<Msg::RoomType>(room); });
}

void TavernController::ReqCook(const Recipe& recipe, int cookNum) {
    mCook.SendAwaiting<L2C_RspCookCommand>([&] {
        SendCommand<C2L_ReqCookCommand>([&](auto& request) {
            request.CookId = recipe.row->id;
            request.ItemId = recipe.materials;
            request.Count = recipe.Dishes(cookNum);
        });
    });
}

void TavernController::ReqRestaurantEat(int dish) {
    SendCommand<C2L_ReqRestaurantEatCommand>([dish](auto& request) { request.EatIdx = dish; });
}

void TavernController::ReqRestaurantEatFood(const std::vector<Portion>& food) {
    CellsInQuestion::Cells eaten;
    for (const Portion& portion : food) eaten.push_back({Msg::BagTag::Box, portion.bagIndex});
    if (!CellsInQuestion::Reserve(eaten)) return;
    SendCommand<C2L_ReqRestaurantEatFoodCommand>([&](auto& request) {
        for (const Portion& portion : food) {
            auto& item = Records::Add(request.Items);
            item.BagIdx = portion.bagIndex;
            item.Num = portion.count;
        }
    });
}

}  // namespace VurHotfixRunTime
