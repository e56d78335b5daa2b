#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"
#include "framework/Provided.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/SendCommand.h"

namespace VurHotfixRunTime {

// What the client asks for after the player has entered the game, one question at a time in the order of their stages;
// the reply closes the stage. A feature declares its question in its own .cpp, with a number that is still free:
//
//   const AtLogin<L2C_MailList, &MailController::ReqMailList> sAtLogin{18};
class LoginQuestion : public engine::Registered<LoginQuestion> {
public:
    // In the order of their requests.
    static std::vector<const LoginQuestion*> InOrder();

    const int stage;
    void (*const ask)();

protected:
    // The order is the stage, unless it is asked at a place of its own.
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

// Whoever asks the questions is told that a stage has its reply.
inline Provided<void(int stage)> CloseLoginStage = OrPending("SystemDataAcquisitionController::CollectComplete");

}  // namespace VurHotfixRunTime
