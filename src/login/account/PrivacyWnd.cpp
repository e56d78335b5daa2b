#include "login/account/PrivacyWnd.h"

#include "engine/system/Application.h"
#include "engine/system/Storage.h"
#include "engine/ui/Canvas.h"
#include "login/account/NoticeHost.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PrivacyWnd, WindowBase>();
constexpr std::array kAgreements{"user_agreement.txt", "privacy_policy.txt"};
constexpr const char* kMissing = "协议内容暂时打不开。\n\n<color=#F0CF7A>点这里再试一次</color>";

}  // namespace

bool PrivacyWnd::IsAccepted() { return engine::Storage::GetInt("agreement") == 1; }

void PrivacyWnd::AfterInit() {
    m_text = Find<engine::Text>("content/ScrollRect/Viewport/Text");
    m_scroll = Find<engine::ScrollView>("content/ScrollRect");
    m_button_accept = Find("content/Button_accept");
    m_button_refuse = Find("content/Button_refuse");
    m_button_back = Find("content/Button_back");
    RegisterEventClick(m_button_accept, [this] { OnAccept(); });
    RegisterEventClick(m_button_refuse, [] { engine::Application::Quit(); });
    RegisterEventClick(m_button_back, [this] { Preface(); });
    RegisterEventClick(m_text->node(), [this](engine::PointerEvent& event) { OnText(event); });
}

void PrivacyWnd::ShowButtons() {
    SetActive(m_button_accept, !m_agreement);
    SetActive(m_button_refuse, !m_agreement);
    SetActive(m_button_back, m_agreement.has_value());
    m_scroll->ScrollToTop();
}

void PrivacyWnd::Preface() {
    m_agreement.reset();
    ShowButtons();
    m_text->SetText(m_preface);
    if (m_preface.empty()) LoadPreface().Forget();
}

// Loads the preface and marks the titles that can be tapped.
engine::Task<> PrivacyWnd::LoadPreface() {
    constexpr std::string_view open = "《", close = "》", mark = "<color=#F0CF7A>", end = "</color>";
    const auto text = co_await FetchNotice("preface.txt");
    if (!m_preface.empty()) co_return;
    if (!text) {
        if (!m_agreement && IsVisible()) m_text->SetText(kMissing);
        co_return;
    }
    std::string_view rest = *text;
    m_matches.clear();
    while (m_matches.size() < kAgreements.size()) {
        const size_t from = rest.find(open), to = rest.find(close, std::min(from, rest.size()));
        if (to == rest.npos) break;
        const std::string_view title = rest.substr(from, to + close.size() - from);
        m_preface.append(rest.substr(0, from)).append(mark);
        m_matches.push_back({engine::CharacterCount(m_preface), engine::CharacterCount(title)});
        m_preface.append(title).append(end);
        rest.remove_prefix(to + close.size());
    }
    m_preface.append(rest);
    if (!m_agreement && IsVisible()) m_text->SetText(m_preface);
}

void PrivacyWnd::Agreement(size_t index) {
    m_agreement = index;
    ShowButtons();
    LoadAgreement(index).Forget();
}

// Loads an agreement and shows it, unless the player has chosen another page while it loaded.
engine::Task<> PrivacyWnd::LoadAgreement(size_t index) {
    const auto text = co_await FetchNotice(kAgreements[index]);
    if (text && m_agreement == index) m_text->SetText(*text);
}

void PrivacyWnd::OnText(const engine::PointerEvent& event) {
    if (m_agreement) return;
    if (m_preface.empty()) return Preface();
    const auto place = engine::Canvas::ScreenToLocal(m_text->node(), event.position, event.camera);
    const auto& characters = m_text->Characters();
    for (size_t link = 0; place && link < m_matches.size(); ++link) {
        const auto [start, length] = m_matches[link];
        for (size_t at = start; at < std::min(start + length, characters.size()); ++at) {
            const auto& one = characters[at];
            if (engine::Rect{one.place.x, one.place.y, one.width, one.lineHeight}.Contains(*place))
                return Agreement(link);
        }
    }
}

void PrivacyWnd::OnAccept() {
    engine::Storage::SetInt("agreement", 1);
    const auto callback = std::exchange(m_callback, nullptr);
    Close();
    if (callback) callback();
}

}  // namespace VurHotfixRunTime
