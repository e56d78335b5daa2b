#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
enum class BagTag : int32_t;
enum class SysItemBagTag : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

class LoginQuestion;

// Fetches the state of every feature after the player has entered the game: one request at a time, the next after the
// reply to the one before. A feature that does not answer is asked three times and then left out. The bags are fetched
// beside all that, and requested again until they are here.
class SystemDataAcquisitionController final : public VurHotfixFramework::ControllerBase {
public:
    using Action = std::function<void()>;

    // Runs the action once the state of all features is fetched; now, if it already is. `force` fetches it all again.
    void ReqAcquisition(Action acquisitionAction = {}, bool force = false);
    // Notes that the reply of this stage has come, so that the next one can follow.
    void CollectComplete(int index);

    void Update(float deltaTime) override;
    void Reset() override;

private:
    static constexpr float kRepeatTime = 10;  // seconds until a request is repeated
    static constexpr int kMaxTries = 3, kMaxLeftOut = 3;

    struct Replies;
    void RequestBags();
    void Next();
    void Request();
    void LeaveOut();
    void Close(int index);
    void Finish();

    bool m_IsReceiveComplete = false;
    std::vector<const LoginQuestion*> m_MessageAction;  // the open questions, in the order of their requests
    bool m_MessageReceived = true;                      // true: Update sends the first open question
    float m_DeltaTime = 0;                              // seconds since the last request
    int mTries = 0;
    int mLeftOut = 0;  // stages left out since the last reply
    std::vector<Action> m_AcquisitionAction;
    std::vector<Msg::BagTag> mMissingBags;  // the bags that have not come yet
    std::vector<Msg::SysItemBagTag> mMissingPacks;
    float mBagTime = 0;  // seconds since the bags were requested
};

}  // namespace VurHotfixRunTime
