#include "framework/commands/AtLogin.h"

namespace VurHotfixRunTime {

LoginQuestion::LoginQuestion(int stage, double order, const std::type_info& reply, void (*ask)())
    : stage(stage),
      ask(ask),
      mOrder(order),
      mClosing{{"SystemDataAcquisitionController::CollectComplete", &reply, 0,
                [this](const auto&) { CloseLoginStage(this->stage); }}} {}

std::vector<const LoginQuestion*> LoginQuestion::InOrder() {
    std::vector<const LoginQuestion*> questions(All().begin(), All().end());
    std::ranges::sort(questions, {}, &LoginQuestion::mOrder);
    return questions;
}

}  // namespace VurHotfixRunTime
