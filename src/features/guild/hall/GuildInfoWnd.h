#pragma once
#include "features/friends/PersonCard.h"
#include "features/guild/hall/GuildController.h"

namespace VurHotfixRunTime {

// Offers what the player's office allows him to do with another member.
class GuildInfoWnd final : public PersonCard {
public:
    void InitData(const GuildController::Member& member, engine::Node* row);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    static void Appoint(const GuildController::Member& member, Msg::GuildPosition position, int toldBy);
    void ShowPlaces(std::string_view button, Msg::GuildPosition position, int places, int text);

    GuildController::Member mMember;
    engine::Ref<engine::Node> mRow;
};

}  // namespace VurHotfixRunTime
