#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"
#include "framework/Provided.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/SendCommand.h"

namespace VurHotfixRunTime {

// A request that the client sends after the player has entered the game. The requests go out one by one in the order of
// their stages; the reply closes the stage. A feature declares its own in its .cpp, with a number that is still free:
//
//   const AtLogin<L2C_MailList, &MailController::ReqMailList> sAtLogin{18};
class LoginQuestion : public engine::Registered<LoginQuestion> {
public:
    // Returns all questions in the order in which they are sent.
    static std::vector<const LoginQuestion*> InOrder();

    const int stage;
    void (*const ask)();

protected:
    // The order equals the stage, unless the question has to be sent earlier or later.
    LoginQuestion(int stage, double order, const std::type_info& reply, void (*ask)());

private:
    const double mOrder;
    const Handlers mClosing;
};

template <class Reply, auto Operation>
struct AtLogin : LoginQuestion {
    explicit AtLogin(int stage) : AtLogin(stage, stage) {}
    AtLogin(int stage, double order)
        : LoginQuestion(stage, order, typeid(Reply), [] {
              []<class Controller>(void (Controller::*request)()) { (Game::Get<Controller>().*request)(); }(Operation);
          }) {}
};

// Tells the controller that sends these requests that the reply for a stage has come.
inline Provided<void(int stage)> CloseLoginStage = OrPending("SystemDataAcquisitionController::CollectComplete");

}  // namespace VurHotfixRunTime
