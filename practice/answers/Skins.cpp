// Module 46: dresses of the character and of his followers.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SkinCommands.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

enum State { Locked, Owned, Worn };

// Returns all dresses that fit the character or a follower, and whether each is locked, owned or worn.
Msg::L2C_SkinInfo& Wardrobe(Player& player) {
    auto& wardrobe = player.State<Msg::L2C_SkinInfo>();
    // Maps each unit to the dress it wears now: the character by UnitId, followers by RetinueId.
    // Table rows for units outside this map are skipped, so their dresses don't appear until such
    // a follower joins.
    std::map<int, int> worn{{static_cast<int>(player.Character().UnitId), static_cast<int>(player.Character().SkinId)}};
    for (const auto& follower : player.State<Msg::L2C_RetinueListInfo>().RetinueList)
        worn[static_cast<int>(follower->RetinueId)] = static_cast<int>(follower->SkinId);
    for (const SkinBase& row : SkinBaseManager::instance().Rows()) {
        const auto owner = worn.find(row.UnitId);
        if (owner == worn.end()) continue;
        auto skin = Find(wardrobe.SkinInfo, &Msg::SkinInfo::TmpId, row.id);
        if (!skin) {
            skin = wardrobe.SkinInfo.emplace_back(std::make_shared<Msg::SkinInfo>());
            skin->TmpId = row.id;
            // Applies only when a row is first seen. A dress with skinId 0 costs nothing and is
            // owned from the start.
            skin->State = row.skinId == 0 ? Owned : Locked;
        }
        // Works out Worn anew on each call, so changing clothes needs no update here. After a
        // change from dress 0 to dress 3, row 3 becomes Worn and row 0 falls back to Owned. A
        // locked dress stays locked unless it's being worn.
        if (skin->State != Locked || row.skinId == owner->second)
            skin->State = row.skinId == owner->second ? Worn : Owned;
    }
    return wardrobe;
}

void Wear(Player& player, const SkinBase& row, int64_t rid) {
    const auto skin = static_cast<uint32_t>(row.skinId);
    // A rid of 0 means the character himself, any other value a follower. In both cases the dress
    // must be made for that unit, or it is refused before anything changes.
    if (!rid) {
        if (std::cmp_not_equal(row.UnitId, player.Character().UnitId)) Refuse();
        player.Character().SkinId = skin;
        return TellChanged(player, Flag::Skin);
    }
    auto& follower = Need(Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, rid));
    if (std::cmp_not_equal(row.UnitId, follower.RetinueId)) Refuse();
    follower.SkinId = skin;
    // Followers have their own update message, which carries just the new dress and not the whole
    // list.
    player.Send<L2C_RetinueListUpdateCommand>([&](auto& update) {
        update.Rltype = Msg::RListType::UpdateSkin;
        update.RId = rid;
        update.SkinId = skin;
    });
}

const On<C2L_SkinInfoCommand, L2C_SkinInfoCommand> sList([](Player& player, const auto&, auto& reply) {
    reply = Wardrobe(player);
});

const On<C2L_SkinChangeCommand, L2C_SkinChangeCommand> sChange([](Player& player, const Msg::C2L_SkinChange& request,
                                                                  auto& reply) {
    const SkinBase& row = Need(SkinBaseManager::instance().Find(request.TmpId));
    // Wardrobe runs first, so the state tested below is current and dresses of units the player
    // lacks aren't in the list.
    auto& skin = Need(Find(Wardrobe(player).SkinInfo, &Msg::SkinInfo::TmpId, request.TmpId));
    if (request.Opt == Msg::SkinOpt::Open) {
        if (skin.State != Locked) Refuse();
        std::vector<Goods> price;
        for (const auto& [id, count] : VurHotfixRunTime::ParsePairs(row.Price)) price.push_back({id, count});
        // A dress without a price can't be bought, rather than being free.
        if (price.empty()) Refuse();
        Pay(player, price);
        skin.State = Owned;
    } else {
        // Refuses a locked dress and also one that is already worn.
        if (skin.State != Owned) Refuse();
        Wear(player, row, request.RId);
        Happen(Moment::Looks, player);
    }
    // Built again after the change, so that the answer shows both the new dress and the one taken
    // off in their new states.
    reply.SkinInfo = Wardrobe(player).SkinInfo;
});

}  // namespace

}  // namespace practice
