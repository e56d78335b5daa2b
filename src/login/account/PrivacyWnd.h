#pragma once
#include "engine/Task.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// Asks for the player's consent before anything else: a preface whose first two titles in 《》 open the user agreement
// and the privacy policy. Who refuses leaves the game.
class PrivacyWnd final : public WindowBase {
public:
    PrivacyWnd() { SetWindowType(EWindowType::SystemNotice); }
    bool IsLoadAsync() const override { return false; }
    // The callback runs once the player has accepted.
    void InitData(std::function<void()> callback) { m_callback = std::move(callback); }
    static bool IsAccepted();

protected:
    void AfterInit() override;
    void AfterShow() override { Preface(); }
    void BeforeClose() override { m_callback = nullptr; }

private:
    struct Link {
        size_t start, length;  // counted in characters of the preface
    };
    void Preface();
    engine::Task<> LoadPreface();
    void Agreement(size_t index);
    engine::Task<> LoadAgreement(size_t index);
    void OnText(const engine::PointerEvent& event);
    void OnAccept();
    void ShowButtons();

    engine::Text* m_text = nullptr;
    engine::ScrollView* m_scroll = nullptr;
    engine::Node *m_button_accept = nullptr, *m_button_refuse = nullptr, *m_button_back = nullptr;
    std::string m_preface;
    std::vector<Link> m_matches;
    std::optional<size_t> m_agreement;  // the agreement shown in place of the preface
    std::function<void()> m_callback;
};

}  // namespace VurHotfixRunTime
