#pragma once
#include "engine/Component.h"

// The application's behaviour in the first scene: takes the engine's calls and the host's messages.
class GameApplication final : public engine::Copied<GameApplication, engine::Behaviour> {
public:
    void OnCreate() override;
    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void FixedUpdate() override;
    void OnDestroy() override;

    // Takes a text message of the host's SDK: "onLoginResult", "onPayResult" ...
    void Receive(std::string_view message, const std::string& text);

private:
    int mQuit = 0;
};
