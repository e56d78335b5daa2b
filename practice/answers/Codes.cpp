// Module 41: gift codes.
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "protocol/CDKEYCommands.h"
#include "protocol/Items.h"

namespace practice {

namespace {

// A player gets each gift once, with any one of its codes.
struct Gift {
    const char* name;
    int reward;
    std::vector<std::string_view> codes;
};
const Gift kGifts[]{{"雁回新人礼", 15601, {"YANHUI"}}, {"雾港月礼", 15602, {"WUGANG", "LVTUAN"}}};

const On<C2L_ReqCdKeyGetRewardCommand, L2C_RspCdKeyGetRewardCommand> sRedeem([](Player& player, const auto& request,
                                                                                auto& reply) {
    for (const Gift& gift : kGifts) {
        if (!std::ranges::count(gift.codes, request.CdKey)) continue;
        auto& used = player.State<Msg::C2L_CdKeyGetReward>(gift.reward).CdKey;
        reply.Name = gift.name;
        if (used == request.CdKey) Refuse(ErrorCode::CdkeyIsBeFetch);
        if (!used.empty()) Refuse(ErrorCode::CdkeyIsSameType);
        used = request.CdKey;
        reply.Items = GiveReward(player, gift.reward);
        return;
    }
    Refuse(ErrorCode::CdkeyIsNotRight);
});

}  // namespace

}  // namespace practice
