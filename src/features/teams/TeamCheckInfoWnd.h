#pragma once
#include "features/friends/PersonCard.h"

namespace VurHotfixRunTime {

// Shows what the player can do with another member of his team, beside that member's seat.
class TeamCheckInfoWnd final : public PersonCard {
public:
    void InitData(int64_t memberId, engine::Node* seat);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void Remove();

    int64_t mMember = 0;
    engine::Ref<engine::Node> mSeat;
};

}  // namespace VurHotfixRunTime
