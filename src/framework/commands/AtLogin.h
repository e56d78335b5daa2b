#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"
#include "framework/Provided.h"
#include "framework/commands/CommandHelper.h"
#include "framework/commands/SendCommand.h"

namespace VurHotfixRunTime {

// What the client asks for after the player has entered the game, one question at a time in the order of their stages;
// the reply closes the stage. A feature declares its question in its own .cpp:
//
//   const AtLogin<L2C_MailList, &MailController::ReqMailList> sAtLogin{18};
//
// Until there is a controller, the bare request stands in its place: AskedAtLogin<L2C_MailList, C2L_MailList>.
class LoginQuestion : public engine::Registered<LoginQuestion> {
public:
    // Those in force, in the order of their requests.
    static std::vector<const LoginQuestion*> InOrder();

    const int stage;
    void (*const ask)();

protected:
    // The order is the stage, unless it is asked at a place of its own.
    LoginQuestion(int stage, double order, bool isOwn, const std::type_info& reply, void (*ask)());

private:
    bool IsInForce() const;

    const double mOrder;
    const bool mIsOwn;  // asked by its controller
    const Handlers mClosing;
};

template <class Reply, auto Operation>
struct AtLogin : LoginQuestion {
    explicit AtLogin(int stage) : AtLogin(stage, stage) {}
    AtLogin(int stage, double order)
        : LoginQuestion(stage, order, true, typeid(Reply), [] {
              []<class Controller>(void (Controller::*request)()) { (Game::Get<Controller>().*request)(); }(Operation);
          }) {}
};

template <class Reply, class Request>
struct AskedAtLogin : LoginQuestion {
    explicit AskedAtLogin(int stage) : AskedAtLogin(stage, stage) {}
    AskedAtLogin(int stage, double order)
        : LoginQuestion(stage, order, false, typeid(Reply), [] { SendCommand<Request>(); }) {}
};

// Whoever asks the questions is told that a stage has its reply.
inline Provided<void(int stage)> CloseLoginStage = OrPending("SystemDataAcquisitionController::CollectComplete");

}  // namespace VurHotfixRunTime
