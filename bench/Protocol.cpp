// Compares our message classes with those of protoc's own generator, from the same schema: a full bag, a long round.
#include <benchmark/benchmark.h>

#include "Bag.pb.h"
#include "Fight.pb.h"
#include "protocol/Bag.h"
#include "protocol/Fight.h"
#include "protocol/Items.h"
#include "protocol/Units.h"

namespace {

template <class T>
T& Add(std::vector<std::shared_ptr<T>>& list) {
    return *list.emplace_back(std::make_shared<T>());
}

// Returns a bag of 200 slots: every fourth holds equipment with its attributes and a gem, the others plain items.
Msg::Bag FullBag() {
    Msg::Bag bag;
    bag.CurSize = 200;
    for (int i = 0; i < 200; i++) {
        Msg::Slot& slot = Add(bag.Info);
        slot.Index = i;
        slot.Count = i % 4 == 0 ? 1 : 20 + i;
        slot.Item = std::make_shared<Msg::Item>();
        slot.Item->ItemId = 100'000 + i;
        if (i % 4 != 0) continue;
        slot.Item->EquipData = std::make_shared<Msg::EquipData>();
        Msg::EquipData& equip = *slot.Item->EquipData;
        equip.Slv = i % 15;
        equip.Quality = 4;
        equip.FightVal = 2500 + i;
        for (int k = 0; k < 4; k++) {
            Msg::EquipAttr& attribute = Add(k < 2 ? equip.BaseAttr : equip.ExtraAttr);
            attribute.Id = k + 1;
            attribute.Value = 180 * (k + 1);
        }
        Msg::GemInfo& gem = Add(equip.GemInfo);
        gem.GemId = 3001;
        Add(gem.Attrs).AttrVal = 35;
    }
    return bag;
}

std::shared_ptr<Msg::AlterValue> Damage(int value) {
    auto change = std::make_shared<Msg::AlterValue>();
    Msg::AttriData& data = Add(change->AttriDatas);
    data.AttriType = Msg::EAttributeType::Hp;
    data.Value = 5000 - value;
    data.Dvalue = -value;
    return change;
}

// Returns a round of 30 actions: a skill on three targets, each with a buff.
Msg::RoundReport LongRound() {
    constexpr int64_t kFirstUnit = 7'203'685'477'580'000;
    Msg::RoundReport round;
    round.Round = 12;
    for (int i = 0; i < 30; i++) {
        Msg::ActionReport& action = Add(round.Actions);
        action.OwnerUUID = kFirstUnit + i;
        action.OperaReport = std::make_shared<Msg::OperaReport>();
        action.OperaReport->SkillReport = std::make_shared<Msg::SkillOperReport>();
        Msg::SkillOperReport& skill = *action.OperaReport->SkillReport;
        skill.OwnerUUID = action.OwnerUUID;
        skill.SkillID = 10'203;
        for (int k = 0; k < 3; k++) {
            Msg::TargetReport& target = Add(skill.Targets);
            target.TargetUUID = kFirstUnit + 100 + k;
            target.Value = Damage(100 * k + i);
            Msg::BuffReport& buff = Add(target.Buffs);
            buff.TargetUUID = target.TargetUUID;
            buff.BuffID = 77;
            buff.Times = 3;
            buff.BuffUUID = 1000 * i + k;
        }
    }
    return round;
}

template <class M>
std::string Encoded(const M& message) {
    std::string bytes;
    message.WriteTo(bytes);
    return bytes;
}

template <auto kMake>
void EncodeOurs(benchmark::State& state) {
    auto message = kMake();
    for (auto _ : state) benchmark::DoNotOptimize(Encoded(message));
}

template <auto kMake, class Standard>
void EncodeStandard(benchmark::State& state) {
    Standard message;
    if (!message.ParseFromString(Encoded(kMake()))) return state.SkipWithError("unreadable");
    for (auto _ : state) benchmark::DoNotOptimize(message.SerializeAsString());
}

template <auto kMake>
void DecodeOurs(benchmark::State& state) {
    std::string bytes = Encoded(kMake());
    for (auto _ : state) {
        decltype(kMake()) message;
        if (!message.MergeFrom(bytes)) return state.SkipWithError("unreadable");
        benchmark::DoNotOptimize(message);
    }
}

template <auto kMake, class Standard>
void DecodeStandard(benchmark::State& state) {
    std::string bytes = Encoded(kMake());
    for (auto _ : state) {
        Standard message;
        if (!message.ParseFromString(bytes)) return state.SkipWithError("unreadable");
        benchmark::DoNotOptimize(message);
    }
}

}  // namespace

BENCHMARK(EncodeOurs<FullBag>)->Name("encode bag, ours");
BENCHMARK(EncodeStandard<FullBag, protocol::Bag>)->Name("encode bag, standard");
BENCHMARK(DecodeOurs<FullBag>)->Name("decode bag, ours");
BENCHMARK(DecodeStandard<FullBag, protocol::Bag>)->Name("decode bag, standard");
BENCHMARK(EncodeOurs<LongRound>)->Name("encode round, ours");
BENCHMARK(EncodeStandard<LongRound, protocol::RoundReport>)->Name("encode round, standard");
BENCHMARK(DecodeOurs<LongRound>)->Name("decode round, ours");
BENCHMARK(DecodeStandard<LongRound, protocol::RoundReport>)->Name("decode round, standard");
