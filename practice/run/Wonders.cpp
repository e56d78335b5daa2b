// What a dungeon holds besides enemies.
#include "practice/run/Wonders.h"

#include <numeric>

#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/run/Answers.h"
#include "practice/run/Loot.h"
#include "protocol/Fight.h"
#include "protocol/PVECommands.h"
#include "rules/SceneObject.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Stores.h"

namespace practice {

namespace {

using Clear = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
using Result = std::shared_ptr<Msg::MapObjResult>;
enum ResultType { Nothing = 0, Items = 1, Buffs = 2 };
constexpr int64_t kTimeToDecide = 30'000;

// ---- Asked for by journeys, for the next run and the next thing: once

int nextKind = 0;
std::optional<int> nextResult;
const Order sObject("object", [](Player&, int wanted) {  // by how it is cleared, or by its row
    constexpr int kRows = 10;
    for (const auto& row : SceneObjectBaseManager::instance().Rows())
        if ((wanted < kRows ? row.ClearType : row.ID) == wanted) {
            nextKind = row.ID;
            return;
        }
});
const Order sResult("result", [](Player&, int type) { nextResult = type; });

template <class Row>
const Row& AnyRow() {
    const auto& rows = QX_Table::TableManager<Row>::instance().Rows();
    return rows.at(static_cast<size_t>(Random(0, static_cast<int>(rows.size()) - 1)));
}

// Different ones, by their places.
std::vector<int> Draw(size_t of, size_t count) {
    std::vector<int> places(of);
    std::iota(places.begin(), places.end(), 0);
    for (size_t place = 0; place < of; ++place)
        std::swap(places[place],
                  places[static_cast<size_t>(Random(static_cast<int>(place), static_cast<int>(of) - 1))]);
    places.resize(std::min(of, count));
    return places;
}

// ---- What comes of it

Result Bring(Player& player, Run& run, int type) {
    constexpr int kTea = 4004;  // BuffBase
    auto result = std::make_shared<Msg::MapObjResult>();
    result->PlayerId = player.id;
    result->ResultType = std::exchange(nextResult, std::nullopt).value_or(type);
    if (result->ResultType == Items) result->Items = FindSome(player, run);
    if (result->ResultType == Buffs) result->Buffs = Bless(run, kTea);
    return result;
}

// ---- Each kind

Result Vote(Player& player, Run& run, int choice) {
    run.Send<L2C_NoticeChooseResultCommand>([&](auto& notice) {
        auto& vote = Add(notice.ChooseResult);
        vote.PlayerId = player.id;
        vote.ResultChoose = choice;
        notice.IsFinish = true;
    });
    return Bring(player, run, choice % 2 ? Items : Buffs);
}

// Everybody starts back.
Result Scare(Run& run) {
    constexpr int kScare = 8;
    auto result = std::make_shared<Msg::MapObjResult>();
    result->ResultType = Buffs;
    for (const auto& unit : run.team)
        std::ranges::copy(Frighten(*unit, kScare), std::back_inserter(result->PressureBuffs));
    return result;
}

Result Divine(Player& player, Run& run, Msg::ResultTrap luck) {
    run.Send<L2C_NoticeTrapResultCommand>([&](auto& notice) {
        auto& one = Add(notice.TrapResult);
        one.PlayerId = player.id;
        one.ResultTrap = luck;
    });
    return luck == Msg::ResultTrap::Bad && !nextResult ? Scare(run) : Bring(player, run, Items);
}

// First which test, then how it went.
Result Test(Player& player, Run& run, const Msg::MapObjectData& object, const Msg::C2L_ClearupMapObj& request) {
    if (run.tests.empty()) Refuse();
    if (run.trial != object.MapObjectID) {
        run.trial = object.MapObjectID;
        run.Send<L2C_NoticeAttrTestChooseResultCommand>([&](auto& notice) {
            notice.AttrChooseId = run.tests[static_cast<size_t>(request.AttrChooseIdx) % run.tests.size()];
            notice.TimeStamp = Now() + kTimeToDecide;
        });
        return nullptr;
    }
    run.trial = Run::kNone;
    run.Send<L2C_NoticeAttrTestResultCommand>([&](auto& notice) {
        auto& one = Add(notice.AttrTestResult);
        one.PlayerId = player.id;
        one.AttrTestType = request.AttrTestType;
        notice.IsFinish = true;
    });
    return Bring(player, run, request.AttrTestType == Msg::AttrTestType::AttrTestBad ? Nothing : Items);
}

StateReports TakePower(Run& run, int buff) {
    run.powers.push_back(buff);
    return Bless(run, buff);
}
// For journeys: the party has this power.
const Order sPower("power", [](Player& player, int buff) {
    const auto run = RunOf(player);
    if (!run) return;
    run->Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) { notice.Buffs = TakePower(*run, buff); });
    run->Send<L2C_ChooseBuffListCommand>([&](auto& list) { list.BuffId = run->powers; });
});

Result Gift(Run& run, const Msg::MapObjectData& object, int choice) {
    const auto& row = Need(NewChooseBaseManager::instance().Find(1));
    const auto& offered = run.gifts[object.MapObjectID];
    if (choice < 0 || static_cast<size_t>(choice) >= offered.size()) Refuse();
    auto result = std::make_shared<Msg::MapObjResult>();
    result->ResultType = Buffs;
    result->Buffs =
        TakePower(run, row.BuffID.BuffID.at(static_cast<size_t>(offered[static_cast<size_t>(choice)])).BufID);
    return result;
}
const OnRun<C2L_ChooseBuffListCommand> sPowers([](Player& player, Run& run, const auto&) {
    player.Send<L2C_ChooseBuffListCommand>([&](auto& list) { list.BuffId = run.powers; });
});

void TellTrigger(Player& player, Run& run, const Msg::MapObjectData& object) {
    run.Send<L2C_NoticeTriggerMapObjCommand>([&](auto& notice) {
        notice.MapObjectID = object.MapObjectID;
        Ask(player, run, object, notice);
    });
}

// The merchant stays, and shows what he has left.
Result Sell(Player& player, Run& run, const Msg::MapObjectData& object, int index) {
    const auto& store = Need(SceneStoreBaseManager::instance().Find(1));
    auto& goods = Need(Find(run.stores[object.MapObjectID], &Msg::StoreGoods::Idx, index));
    if (!goods.CanBuy) Refuse();
    const auto& row = store.Goods.goodGroups.at(static_cast<size_t>(index));
    Pay(player, {{row.itemID, row.num * row.descout / 10}});
    goods.CanBuy = false;
    run.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->ResultType = Items;
        notice.Result->Items = Load(player, {{row.exchange, row.count}});
    });
    TellTrigger(player, run, object);
    return nullptr;
}

Result GoOn(Run& run, Msg::MapObjectData& way, Clear kind) {
    way.IsDestroy = true;  // nobody comes here twice
    kind == Clear::MishiEnter  ? run.EnterSecretRoom()
    : kind == Clear::MishiExit ? run.LeaveSecretRoom()
                               : run.NextFloor();
    TellFloor(run);
    return nullptr;
}

}  // namespace

void TellFloor(Run& run) {
    run.Send<L2C_NotifyPveEnterNextInstanceCommand>([&](auto& notice) {
        notice.InstanceID = static_cast<uint32_t>(run.battle.id);
        notice.MapInfo = run.map;
        notice.TaskInfo = run.task;
        notice.CampCount = run.camps;
        notice.IsInRoom = true;
        notice.RoomID = run.room;
        notice.Pos = run.map->BornPos;
    });
}

StateReports Bless(const Run& run, int buff) {
    StateReports reports;
    for (const auto& unit : run.team)
        if (const auto report = AddState(*unit, buff)) reports.push_back(report);
    return reports;
}

int NextKind(int found) { return nextKind ? std::exchange(nextKind, 0) : found; }

Received FindSome(Player& player, Run& run, int pieces, int luck) {
    constexpr int kNightmare = 2;  // BattleBase::battleMode
    std::vector<Goods> found;
    const auto promised = RewardOf(player, run.battle.reward);
    if (!promised.empty()) {
        constexpr int kPart = 5;
        const Goods& one = promised[static_cast<size_t>(Random(0, static_cast<int>(promised.size()) - 1))];
        const bool isRare = one.count < Random(1, kPart);  // then it is some of the first kind, which is copper
        found.push_back({isRare ? promised.front().id : one.id,
                         std::max<int64_t>((isRare ? promised.front() : one).count / kPart, 1)});
    }
    const bool isSpecial = run.battle.battleMode == kNightmare || (run.treasure && run.treasure->Tag);
    if (Random(1, pieces) == 1) found.push_back(SomePiece(player, run.battle.monsterLv, isSpecial ? 3 * luck : luck));
    return run.Earn(player, found);
}

void Ask(Player&, Run& run, const Msg::MapObjectData& object, Msg::L2C_NoticeTriggerMapObj& notice) {
    constexpr size_t kOffers = 3;
    const auto* row = VurHotfixRunTime::RowOf(object);
    notice.ClearType = static_cast<Clear>(row ? row->ClearType : 0);
    notice.TimeStamp = Now() + kTimeToDecide;
    switch (notice.ClearType) {
        case Clear::Choose: {
            const auto& topic = AnyRow<TopicBase>();
            notice.TopicId = topic.ID;
            for (const auto& option : topic.OptionList.data) {
                auto& answer = Add(notice.ChooseItem);
                answer.ChooseId = option.Id;
                answer.TranslateId = option.TranslateID;
            }
            return;
        }
        case Clear::Store: {
            notice.SceneStoreId = 1;
            auto& goods = run.stores[object.MapObjectID];
            if (goods.empty())
                for (const int index :
                     Draw(SceneStoreBaseManager::instance().Find(1)->Goods.goodGroups.size(), kOffers)) {
                    Add(goods).Idx = index;
                    goods.back()->CanBuy = true;
                }
            notice.Goods = goods;
            return;
        }
        case Clear::ChooseBuff: {
            notice.ChooseBuffId = 1;
            auto& gifts = run.gifts[object.MapObjectID];
            if (gifts.empty()) gifts = Draw(NewChooseBaseManager::instance().Find(1)->BuffID.BuffID.size(), kOffers);
            notice.ChooseBuffIndex = gifts;
            return;
        }
        case Clear::AttrTestChoose: {
            const auto& tests = AttrTestChooseBaseManager::instance().Rows();
            run.tests.clear();
            run.trial = Run::kNone;
            for (const int place : Draw(tests.size(), kOffers))
                run.tests.push_back(tests[static_cast<size_t>(place)].id);
            notice.AttrTestChooseId = run.tests;
            return;
        }
        default: return;
    }
}

Result Decide(Player& player, Run& run, Msg::MapObjectData& object, const Msg::C2L_ClearupMapObj& request) {
    const auto* row = VurHotfixRunTime::RowOf(object);
    switch (static_cast<Clear>(row ? row->ClearType : 0)) {
        case Clear::Divination: return Divine(player, run, request.ResultTrap);
        case Clear::Choose: return Vote(player, run, request.ResultChoose);
        case Clear::AttrTestChoose: return Test(player, run, object, request);
        case Clear::ChooseBuff: return Gift(run, object, request.CbuffIndex);
        case Clear::Store: return Sell(player, run, object, request.Idx);
        case Clear::Floor:
        case Clear::MishiEnter:
        case Clear::MishiExit: return GoOn(run, object, static_cast<Clear>(row->ClearType));
        default: return Bring(player, run, Items);
    }
}

}  // namespace practice
