// Modules 15 and 27: what the server remembers of the player's choices.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/GuideCommands.h"
#include "protocol/SettingCommands.h"

namespace practice {

namespace {

using Msg::SettingModule;

// Builds each group as its own message, since the change handler below swaps whole groups and not
// single fields. The tips and the retinue settings share one UpdateTime, the next midnight.
// OtherSetting gets an object too, with its fields left as constructed.
const InitialState<Msg::L2C_SettingInfo> sSettings([](Player&, Msg::L2C_SettingInfo& settings) {
    settings.ChatSetting = std::make_shared<Msg::ChatSetting>();
    settings.ChatSetting->ReceiveSystemMsg = settings.ChatSetting->ReceiveWorldMsg = 1;
    settings.ChatSetting->ReceiveTeamMsg = settings.ChatSetting->ReceiveStrangerMsg = 1;
    settings.TipsSetting = std::make_shared<Msg::TipsSetting>();
    settings.TipsSetting->ShopTipState = settings.TipsSetting->FarmTipState = settings.TipsSetting->DrawTipState = 1;
    settings.RetinueSetting = std::make_shared<Msg::RetinueSetting>();
    settings.RetinueSetting->CharacterTipState = 1;
    settings.TipsSetting->UpdateTime = settings.RetinueSetting->UpdateTime = NextMidnight();
    settings.OtherSetting = std::make_shared<Msg::OtherSetting>();
});

// A request changes one group at most: the one that SettingModule names, and only if the message
// carries it. A missing group leaves the stored one as it was instead of replacing it with null.
// The answer goes out either way and holds all four groups as they are now stored.
const On<C2L_SettingCommand> sChange([](Player& player, const Msg::C2L_Setting& request) {
    auto& settings = player.State<Msg::L2C_SettingInfo>();
    if (request.SettingModule == SettingModule::ChatSetting && request.ChatSetting)
        settings.ChatSetting = request.ChatSetting;
    if (request.SettingModule == SettingModule::DailyTips && request.TipsSetting)
        settings.TipsSetting = request.TipsSetting;
    if (request.SettingModule == SettingModule::Retinue && request.RetinueSetting)
        settings.RetinueSetting = request.RetinueSetting;
    if (request.SettingModule == SettingModule::OtherSetting && request.OtherSetting)
        settings.OtherSetting = request.OtherSetting;
    player.Send<L2C_SettingCommand>([&](auto& reply) {
        reply.SettingModule = request.SettingModule;
        reply.ChatSetting = settings.ChatSetting;
        reply.TipsSetting = settings.TipsSetting;
        reply.RetinueSetting = settings.RetinueSetting;
        reply.OtherSetting = settings.OtherSetting;
    });
});

// Stores the client's value unchecked by range. The value -1 has a further effect: IsGreeted in
// Sign.cpp then counts each new day's login gifts as taken.
const On<C2L_SetGuideFlagCommand> sGuides([](Player& player, const Msg::C2L_SetGuideFlag& request) {
    auto& character = player.State<Msg::CharacterData>();
    character.GuideFlag = request.GuideFlag;
});

// Ends all guides for new players and all welcome gifts, for journeys that are about something else. "guided:gifts"
// ends only the guides.
const Order sGuided("guided", [](Player& player, const std::string& what) {
    // As a 64-bit number, -1 has every bit set, while the maximum has every bit but the sign. The
    // second therefore differs from -1, and IsGreeted still returns true for it.
    constexpr int64_t kAll = -1, kAllButGifts = std::numeric_limits<int64_t>::max();
    player.State<Msg::CharacterData>().GuideFlag = what == "gifts" ? kAllButGifts : kAll;
    // The flag is set before this, so the character data sent here already contains it.
    player.Send<L2C_EnterGameCommand>([&](auto& reply) { reply.CharacterData = player.Share<Msg::CharacterData>(); });
    // Sign.cpp listens for this moment and closes the gifts of the current day. The flag set above
    // closes those of later days, so both are needed.
    if (what != "gifts") Happen(Moment::KnowsAll, player);
});

}  // namespace

}  // namespace practice
