#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class InputField;
}

namespace VurHotfixRunTime {

// One line for the game masters. What the client does not know itself goes to the server:
//
//   guide:12  guide:12:3  guide:action:52  guide:clear     starts a guide, at a step, or one of an action; forgets all
//   heart stop   heart                                     no more questions for the server's time, and again
class GMWnd final : public WindowBase {
protected:
    void AfterInit() override;

private:
    void OnMidBtn();
    // Whether the line was a command that ends the console.
    static bool Guide(const std::string& line);
    engine::InputField* mInput = nullptr;
};

}  // namespace VurHotfixRunTime
