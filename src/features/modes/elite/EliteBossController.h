#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"

namespace Msg {
struct EliteBossInfo;
}

namespace VurHotfixRunTime {

// Elite bosses: with a bell, the player calls one into a slot, and can fight him there until his time is over.
class EliteBossController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int kMostFights = 5;

    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    const RecordList<Msg::EliteBossInfo>& EliteBossInfos() const { return mEliteBossInfos; }
    int Count() const { return mCount; }  // fights left
    static bool IsNull(const Msg::EliteBossInfo& slot);
    // Returns the slot for the next boss: a free one, else that of the boss who leaves first.
    std::shared_ptr<const Msg::EliteBossInfo> NullEliteBoss() const;

    void ReqEliteBossInfo();
    void ReqEliteBossChallenge(int slot);
    void ReqEliteBossCall();

private:
    struct Replies;
    void EliteBossHint() const;

    RecordList<Msg::EliteBossInfo> mEliteBossInfos;
    int mCount = 0;
};

}  // namespace VurHotfixRunTime
