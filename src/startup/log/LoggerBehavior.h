#pragma once
#include <deque>

#include "engine/Component.h"
#include "engine/Node.h"

// A panel at the left edge of the screen with the latest lines of the server's log. The newest panel gets the lines.
class LoggerBehavior final : public engine::Copied<LoggerBehavior, engine::Behaviour> {
public:
    enum class LoggerType { Log = 0, Warning = 1, Error = 2 };
    struct Element {
        std::string message;
        LoggerType type;
    };
    static constexpr size_t LogMaxNum = 30;

    // Opens a panel over everything else; it stays until its "Close" is pressed. Returns none if its layout is missing.
    static LoggerBehavior* Open();
    static bool IsOpen() { return instance && instance->node()->ActiveSelf(); }
    // Adds the message to the panel; drops it when there is no panel.
    static void Log(const std::string& message, LoggerType type);

    void Add(const std::string& message, LoggerType type);
    void Clear();
    const std::deque<Element>& Lines() const { return mList; }

    void OnCreate() override;
    void Update() override;

private:
    bool Shows(LoggerType type) const { return mShown[static_cast<size_t>(type)]; }
    std::string Text() const;

    static inline engine::Ref<LoggerBehavior> instance;
    std::deque<Element> mList;
    std::array<bool, 3> mShown{true, true, true};  // for each LoggerType, whether its lines are shown
    bool mChanged = false;
};
