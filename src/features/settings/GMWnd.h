#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class InputField;
}

namespace VurHotfixRunTime {

// The console of the game masters. Commands that the client does not know go to the server:
//
//   guide:12  guide:12:3  guide:action:52  guide:clear     starts guide 12; from step 3; action 52's; resets all guides
//   heart stop   heart                                     stops and resumes the requests for the server's time
class GMWnd final : public WindowBase {
protected:
    void AfterInit() override;

private:
    void OnMidBtn();
    // Runs a command for guides. Returns whether the line was a valid one.
    static bool Guide(const std::string& line);
    engine::InputField* mInput = nullptr;
};

}  // namespace VurHotfixRunTime
