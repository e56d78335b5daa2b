// Module 66: a character's lives, and the equipment that earlier lives left behind.
#include <set>

#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

// The level at which a life may end, given to each character as LimitLv.
constexpr int kFirstLimit = 80;
constexpr int kStonePrice = 20;  // a new life at the old level brings one summit stone for every 20 gold that it costs

const InitialState<Msg::L2C_TransferInfo> sLives([](Player&, Msg::L2C_TransferInfo& info) {
    info.LimitLv = kFirstLimit;
});

// Offers the next life: when the character reaches this life's highest level, and again at each login after that.
void OfferNextLife(Player& player) {
    // The offer stays open across logins until sBegin accepts it and clears the flag.
    player.State<Msg::L2C_TransferInfo>().CanTransfer = true;
    player.Send<L2C_TransferInfoUpdateCommand>([](auto& update) { update.CanTransfer = true; });
}
const When sRises(Moment::Rises, [](Player& player) {
    const auto& info = player.State<Msg::L2C_TransferInfo>();
    // The flag keeps further rises from repeating the offer. A life renewed at its old level is
    // still at the limit, so its next rise or login brings a new offer.
    if (!info.CanTransfer && static_cast<int>(player.Character().Level) >= info.LimitLv) OfferNextLife(player);
});
const When sComes(Moment::LogsIn, [](Player& player) {
    if (static_cast<int>(player.Character().Level) >= player.State<Msg::L2C_TransferInfo>().LimitLv)
        OfferNextLife(player);
});

// Each class has a record of its own. Setting the class here makes a record that is new and empty
// valid to send.
Msg::L2C_TransferEquipInfo& LeftBy(Player& player, int unit) {
    auto& left = player.State<Msg::L2C_TransferEquipInfo>(unit);
    left.UnitId = unit;
    return left;
}

// Sends one reply for each class of earlier lives, or an empty one if there are none.
const On<C2L_TransferEquipInfoCommand> sEquipment([](Player& player, const auto&) {
    // A set, so that a class lived several times is sent once.
    std::set<int> classes;
    for (const auto& life : player.State<Msg::L2C_TransferInfo>().InfoItem) classes.insert(life->UnitId);
    if (classes.empty()) classes.insert(static_cast<int>(player.Character().UnitId));
    for (const int unit : classes) player.SendMessage<L2C_TransferEquipInfoCommand>(LeftBy(player, unit));
});

// Moves the worn equipment to what earlier lives of this class left behind.
void LeaveEquipment(Player& player, int unit) {
    auto& left = LeftBy(player, unit);
    Bag worn(player, Msg::BagTag::Equipbar);
    // A copy of the list, because the loop removes cells from the bag.
    const auto cells = worn.Cells();
    for (const auto& cell : cells) {
        // Has to be read before Add() appends the new item. Numbers rise along the list, so after
        // 1, 2 and 5 comes 6, and gaps left by sTake cause no duplicates.
        const int64_t last = left.EquipItem.empty() ? 0 : left.EquipItem.back()->EquipId;
        Msg::TransferEquipItem& item = Add(left.EquipItem);
        item.EquipId = last + 1;
        item.Item = cell->Item;
        worn.Remove(cell->Index, cell->Count);
    }
    player.SendMessage<L2C_TransferEquipInfoCommand>(left);
}

const On<C2L_TransferTriggerCommand, L2C_TransferTriggerCommand> sBegin([](Player& player,
                                                                           const Msg::C2L_TransferTrigger& request,
                                                                           auto& reply) {
    auto& info = player.State<Msg::L2C_TransferInfo>();
    if (!info.CanTransfer) Refuse();
    Msg::CharacterData& character = player.Character();
    const int former = static_cast<int>(character.UnitId), level = static_cast<int>(character.Level);
    if (!character.NorAttr) character.NorAttr = std::make_shared<Msg::NorAttr>();
    const int lives = static_cast<int>(character.NorAttr->TransferCount);

    // The ending life is recorded first, while class, level and attributes are still its own.
    Msg::TransferInfoItem& life = Add(info.InfoItem);
    life.UnitId = former;
    life.Name = character.Name;
    life.Lv = level;
    life.LimitLv = info.LimitLv;
    life.EquipLv = info.EquipLimitLv;
    // A separate copy, or the new count set below would show up in the old life's record.
    life.NorAttr = std::make_shared<Msg::NorAttr>(*character.NorAttr);
    life.CreateTime = Now();

    character.NorAttr->TransferCount = static_cast<uint32_t>(lives + 1);
    // There are two ways on: pay and keep class and level, or start again at level 1, in any class
    // that can be created.
    if (request.SaveLv) {
        const auto& prices = RespawnAttributeBaseManager::instance();
        // The price goes by the number of the life, and beyond the table the last row holds: with
        // 5 rows, the seventh change costs as much as the fifth. Row ids have to run from 1
        // without gaps.
        const auto& price = Need(prices.Find(std::min(lives + 1, static_cast<int>(prices.Size())))).cost;
        if (request.UnitId != former) Refuse();
        Pay(player, {{price.ID, price.Num}});
        // A price of 500 brings 500 / 20 = 25 stones.
        reply.Oitem = Give(player, {{KnownItem::SummitStone, price.Num / kStonePrice}}).front();
        LearnSkills(character);
    } else {
        const auto& classes = CreatingRoleBaseManager::instance().Rows();
        if (!std::ranges::count(classes, request.UnitId, &CreatingRoleBase::JobId)) Refuse();
        // Comes before BeginLife(), so that the worn equipment is put away under the former class
        // before the new life begins.
        LeaveEquipment(player, former);
        BeginLife(player, request.UnitId, 1);
        character.NorAttr->TopGrade = 0;  // there are no grades before the highest level of this life
        // Keeps the highest level at which a life was ended this way: after lives of 90 and 80 it
        // stays 90.
        info.EquipLimitLv = std::max(info.EquipLimitLv, level);
    }
    // Cleared before the info is sent, so the player sees the offer as used.
    info.CanTransfer = false;
    TellChanged(player, Flag::Transfer | Flag::Level | Flag::Exp | Flag::UnitAttr | Flag::FightVal | Flag::SkillInfo |
                            Flag::Skin | Flag::NorAttr);
    player.SendMessage<L2C_TransferInfoCommand>(info);
    Happen(Moment::Changes, player);
});

const On<C2L_TransferEquipGetCommand, L2C_TransferEquipGetCommand> sTake([](Player& player,
                                                                            const Msg::C2L_TransferEquipGet& request,
                                                                            auto&) {
    constexpr int kAll = -1;
    auto& left = LeftBy(player, request.UnitId).EquipItem;
    Msg::L2C_TransferEquipDel gone;
    gone.UnitId = request.UnitId;
    // Taken items are only noted here and erased after the loop, as erasing them now would upset
    // the iteration.
    for (const auto& item : left) {
        if (request.EquipId != kAll && request.EquipId != item->EquipId) continue;
        // A result above 0 means that the item found no room in the box.
        if (Bag(player, Msg::BagTag::Box).Add(item->Item, 1) > 0) Refuse(ErrorCode::PackIsFull);
        gone.EquipId.push_back(item->EquipId);
    }
    // Nothing matched: the number is unknown, or all was asked for and nothing is left.
    if (gone.EquipId.empty()) Refuse();
    std::erase_if(left, [&](const auto& item) { return std::ranges::count(gone.EquipId, item->EquipId) > 0; });
    player.SendMessage<L2C_TransferEquipDelCommand>(gone);
});

}  // namespace

}  // namespace practice
