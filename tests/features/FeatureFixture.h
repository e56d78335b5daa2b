#pragma once
#include "engine/ui/Graphic.h"
#include "login/ReconnectHelper.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "support/ServerFixture.h"
#include "ui/boxes/TipsWnd.h"

// Runs the game with its own windows, pictures and tables.
//
//   Hear<MailEvents::ListChanged>("list changed");           // then Heard() tells what was fired, in order
class FeatureFixture : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        LoadProducts();
        log->lines.clear();
    }
    void TearDown() override {
        VurHotfixRunTime::Game::WindowsMgr().DestroyWindow<VurHotfixRunTime::TipsWnd>();
        VurHotfixRunTime::ReconnectHelper::IsInGame = false;
        ServerFixture::TearDown();
    }

    // Lets the player enter the game as a soldier of this level.
    static void Enter(int level, const std::function<void(Msg::CharacterData&)>& fill = {}) {
        Say<VurHotfixRunTime::L2C_EnterGameCommand>([&](auto& reply) {
            reply.CharacterData = std::make_shared<Msg::CharacterData>();
            reply.CharacterData->UnitId = 1010;
            reply.CharacterData->Level = static_cast<uint32_t>(level);
            if (fill) fill(*reply.CharacterData);
        });
    }

    // Tells the client how many of an item the player has; for items that lie in no bag, such as money.
    static void Own(int itemId, int count) {
        Say<VurHotfixRunTime::L2C_RspItemSysCountUpdate>([=](auto& push) {
            push.ItemId = itemId;
            push.Count = count;
        });
    }

    // Returns the texts that a player sees below a node, one after the other.
    static std::string Line(const engine::Node* below) {
        std::string words;
        for (const auto* text : below->GetAllBelow<engine::Text>())
            if (text->node()->ActiveInHierarchy() && !text->Value().empty())
                words += (words.empty() ? "" : " ") + text->Value();
        return words;
    }
    // Returns whether the images of this name below a node come to show these pictures, "head_2001 head_2002": icons
    // load in the background.
    static testing::AssertionResult HasPictures(const engine::Node* below, std::string_view name,
                                                const std::string& pictures) {
        std::string shown;
        const bool isRight = Until([&] {
            shown.clear();
            for (const auto* image : below->GetAllBelow<engine::Image>())
                if (image->node()->Name() == name && image->node()->ActiveInHierarchy())
                    shown += (shown.empty() ? "" : " ") + (image->sprite ? image->sprite->Name() : "-");
            return shown == pictures;
        });
        return isRight ? testing::AssertionSuccess() : testing::AssertionFailure() << "it shows " << shown;
    }
    // Returns how many of the nodes directly below a node are shown.
    static int CountShown(const engine::Node* below) {
        return static_cast<int>(
            std::ranges::count_if(below->Children(), [](const auto& child) { return child->ActiveSelf(); }));
    }

    template <class Event>
    void Hear(const std::string& name) {
        VurHotfixRunTime::Game::EventMgr().Subscribe<Event>([this, name] { heard.push_back(name); });
    }
    // Returns the events fired since the last call, the queued ones too.
    std::vector<std::string> Heard() {
        Frame();
        return std::exchange(heard, {});
    }

    // Returns whether the window is open, and closes it.
    template <class Window>
    static bool Shown() {
        using VurHotfixRunTime::Game;
        const Window* window = Game::WindowsMgr().FindWindow<Window>();
        const bool isShown = window && Until([&] { return !window->IsLoading(); }) && window->IsVisible();
        if (isShown) Game::WindowsMgr().CloseWindow<Window>();
        return isShown;
    }

    // Returns the lines that float over the screen, and removes them.
    static std::vector<std::string> Tips() {
        using VurHotfixRunTime::Game, VurHotfixRunTime::TipsWnd;
        std::vector<std::string> tips;
        const TipsWnd* window = Game::WindowsMgr().FindWindow<TipsWnd>();
        if (!window || !window->IsVisible()) return tips;
        for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // the lines come one after the other
        for (const auto* text : window->gameObject()->GetAllBelow<engine::Text>())
            if (text->node()->ActiveInHierarchy()) tips.push_back(text->Value());
        Game::WindowsMgr().DestroyWindow<TipsWnd>();
        return tips;
    }

    std::vector<std::string> heard;
    static constexpr const char* kFailed = "操作失败，请稍后再试！";  // a refusal that tells no reason
};
