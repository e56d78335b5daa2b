#pragma once
#include "engine/Object.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Writes a text one character after the other. The owning window calls Update every frame.
class UITypewriter {
public:
    explicit UITypewriter(float secondsPerCharacter = 0.1f) : mSecondsPerCharacter(secondsPerCharacter) {}
    void Init(engine::Text* displayText);
    void StartEffect(std::string words, std::function<void()> finishHandle = {});
    void Update(float deltaTime);
    // Shows the whole text at once; the handler does not run.
    void End();
    // Shows the whole text at once and runs the handler, for a player who does not want to wait.
    void Finish();
    bool IsActive() const { return mIsActive; }

private:
    float mSecondsPerCharacter;
    std::string mWords;
    bool mIsActive = false;
    float mTime = 0;
    engine::Ref<engine::Text> mDisplayText;
    size_t mCurrentPos = 0;  // bytes shown
    std::function<void()> mFinishHandle;
};

}  // namespace VurHotfixRunTime
