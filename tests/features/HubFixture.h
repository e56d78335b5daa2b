/*
 * Keeps the server's view of one player in hero and sends copies of it to the client. SetUp fills
 * hero and enters the game with it; afterwards a test alters hero and calls Change with the flag
 * for that part, which sends the copy and runs a frame. NameOf and Text then read what the windows
 * show.
 */
#pragma once
#include "features/FeatureFixture.h"
#include "features/hub/MainWnd_Money.h"
#include "features/inventory/TipsItemWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// Runs the town's hub for a player of level 46, and tells it what changes for him.
class HubFixture : public FeatureFixture {
protected:
    using Flag = Msg::EMdfCharDataFlag;

    void SetUp() override {
        FeatureFixture::SetUp();
        hero->UnitId = 1010;
        hero->Name = "顾长亭";
        hero->Level = 46;
        hero->VP = 6;
        hero->UnitAttr = std::make_shared<Msg::UnitAttr>();
        hero->UnitAttr->Satiation = 51;
        hero->UnitAttr->MaxSatiation = 100;
        hero->GameMoney = std::make_shared<Msg::GameMoney>();
        hero->GameMoney->CopperVal = 1500;
        ReceiveCommand<L2C_EnterGameCommand>([this](auto& reply) { reply.CharacterData = Copy(); });
    }
    void TearDown() override {
        const auto* money = Game::WindowsMgr().FindWindow<MainWnd_Money>();
        // The money window must have finished loading before the base class tears the game down.
        // EXPECT, unlike ASSERT, lets the teardown go on after a failure; a window that was never
        // opened counts as loaded.
        EXPECT_TRUE(Until([&] { return !money || !money->IsLoading(); }));
        FeatureFixture::TearDown();
    }
    // Copying the record alone would copy only its pointers, and the client would see a new amount
    // in hero->GameMoney before Change was called. Both parts are therefore copied too, and
    // neither may be null.
    std::shared_ptr<Msg::CharacterData> Copy() const {
        auto copy = std::make_shared<Msg::CharacterData>(*hero);
        copy->UnitAttr = std::make_shared<Msg::UnitAttr>(*hero->UnitAttr);
        copy->GameMoney = std::make_shared<Msg::GameMoney>(*hero->GameMoney);
        return copy;
    }
    // Tells the client of a change, as the server does; a frame later the windows show it.
    void Change(Flag flag) const {
        ReceiveCommand<L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
            // The flag alone says what has changed, as the data is always the full copy.
            notice.MdfFlag = flag;
            notice.Data = Copy();
        });
        Frame();
    }
    static std::shared_ptr<Msg::TaskData> Task(int id, int state = 0, int progress = 0) {
        auto task = std::make_shared<Msg::TaskData>();
        task->TaskId = id;
        task->State = state;
        task->CurP = progress;
        return task;
    }
    // Touches a currency. Returns the name on the tips that open, and closes them.
    static std::string NameOf(engine::Node* currency) {
        Click(currency);
        const auto* tips = Game::WindowsMgr().FindWindow<TipsItemWnd>();
        if (!tips || !Until([&] { return tips->IsVisible(); })) return "no tips";
        const std::string name = TextOf(tips, "NameText");
        Game::WindowsMgr().CloseWindow<TipsItemWnd>();
        return name;
    }
    static std::string Text(engine::Node* view, const std::string& path) {
        engine::Node* node = view;
        // Looks up one name per round. For "A/B" it finds A with from = 0 and end = 1, then B with
        // from = 2 and end = 3; from = 4 is past the length of 3 and ends the loop.
        for (size_t from = 0; node && from <= path.size();) {
            const size_t end = std::min(path.find('/', from), path.size());
            node = node->Find(path.substr(from, end - from));
            from = end + 1;
        }
        // The last node of the path must hold a Text; only a missing node is caught here.
        return node ? node->Get<engine::Text>()->Value() : "(missing)";
    }

    std::shared_ptr<Msg::CharacterData> hero = std::make_shared<Msg::CharacterData>();
};

}  // namespace VurHotfixRunTime
