#pragma once
#include "login/ReconnectHelper.h"
#include "protocol/BuildingCommands.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Skill.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "support/Seen.h"
#include "support/ServerFixture.h"
#include "ui/boxes/MessageBoxWnd.h"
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
    // Tells the client what has changed about the player's character.
    static void ChangeCharacter(Msg::EMdfCharDataFlag part, const std::function<void(Msg::CharacterData&)>& fill = {}) {
        Say<VurHotfixRunTime::L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
            notice.MdfFlag = part;
            notice.Data = std::make_shared<Msg::CharacterData>();
            if (fill) fill(*notice.Data);
        });
    }
    static void ReachLevel(int level) {
        ChangeCharacter(Msg::EMdfCharDataFlag::Level,
                        [=](auto& character) { character.Level = static_cast<uint32_t>(level); });
    }
    // Lets the player come to this task of the main line: it decides which features are unlocked.
    static void ReachTask(int id) {
        Say<VurHotfixRunTime::L2C_RspTaskListCommand>([id](auto& list) {
            list.MainTask = {std::make_shared<Msg::TaskData>()};
            list.MainTask.front()->TaskId = id;
        });
    }
    static void OwnMoney(int64_t copper, int64_t gold) {
        ChangeCharacter(Msg::EMdfCharDataFlag::GameMoney, [=](auto& character) {
            character.GameMoney = std::make_shared<Msg::GameMoney>();
            character.GameMoney->CopperVal = copper;
            character.GameMoney->GoldVal = gold;
        });
    }
    // Tells the client how far these buildings have risen; the town has no others.
    static void HaveBuildings(const std::vector<std::pair<Msg::BuildType, int>>& levels) {
        Say<VurHotfixRunTime::L2C_RspBuildingInfo>([&](auto& reply) {
            for (const auto& [type, level] : levels) {
                reply.BuildMsg.push_back(std::make_shared<Msg::BuildMsg>());
                reply.BuildMsg.back()->BuildType = type;
                reply.BuildMsg.back()->Level = level;
            }
        });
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

    // Waits for the box with a question, answers yes, and returns the question.
    template <class Box = VurHotfixRunTime::MessageBoxWnd>
    static std::string SayYes() {
        auto* box = VurHotfixRunTime::Game::WindowsMgr().FindWindow<Box>();
        if (!box || !Until([box] { return box->IsVisible() && !box->IsLoading(); })) return "no question";
        const std::string question = TextOf(box, "Text_Content");
        box->OnConfirm();
        return question;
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
