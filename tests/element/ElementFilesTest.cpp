#include "element/bridge/ElementFiles.h"
#include "engine/system/Sha1.h"

#include <malloc.h>

#include <ctime>

#include "element/bridge/ElementHelper.h"
#include "element/bridge/ResourceMgr.h"
#include "element/core/Element.h"
#include "element/core/ElementFile.h"
#include "element/lua/Lua.h"
#include "engine/Node.h"
#include "engine/Task.h"
#include "engine/world/Skeleton.h"
#include "support/HttpServer.h"
#include "support/WindowFixture.h"

using namespace ElementFramework;

namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// Sets up an update server, and a device's folder for element files.
class ElementFilesTest : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        GameSetup::instance().UpdateUrl = server.Address();
        ElementHelper::ClearEvent();
    }
    void Publish(const std::string& name, const std::string& bytes) {
        const std::lock_guard guard(mutex);
        files[name] = bytes;
        files["SN.txt"] += name + "=" + engine::Sha1(bytes) + "\r\n";
    }
    static void Update() {
        engine::TaskScope tasks;
        bool isDone = false;
        tasks.Run([](bool& done) -> engine::Task<> {
            co_await ElementFiles::Update();
            done = true;
        }(isDone));
        EXPECT_TRUE(Until([&] { return isDone; }));
    }
    // Lists the files that the device has kept.
    std::vector<std::string> Kept() const {
        std::vector<std::string> kept;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path()))
            if (entry.is_regular_file() && entry.path().string().find("products") == std::string::npos)
                kept.push_back(entry.path().lexically_relative(folder.Path()));
        std::ranges::sort(kept);
        return kept;
    }
    // Runs the published scripts for some frames.
    void Play() {
        ElementFile::Load(R"([{"type": "Element", "value": {"InstanceID": 1, "mState": [{"type": "ElementState",
            "value": {"m_Nodes": [{"type": "Parallel", "value": {"childs": [
                {"type": "LuaEnv", "value": {}}, {"type": "LuaNode", "value": {"url": "bell"}}]}}]}}]}}])");
        const auto host = std::make_shared<Entity>();
        host->AttachElement(1);
        for (int frame = 0; frame < 5; ++frame) host->OnUpdate();
    }

    std::mutex mutex;
    std::map<std::string, std::string> files;
    HttpServer server{[this](const std::string& request) {
        const std::string name = request.substr(5, request.find(' ', 5) - 5);
        const std::lock_guard guard(mutex);
        return files.contains(name) ? HttpServer::Reply(files[name]) : HttpServer::Reply("", "404 Not Found");
    }};
};

}  // namespace

TEST_F(ElementFilesTest, WhatTheServerChangesIsPlayedNext) {
    const std::string bell =
        "LuaNode.Regesiter('bell', {Init = function(self) return self end, OnUpdate = function() "
        "ElementHelper.TriggerEvent(100) return 0 end})";
    Publish("lua/UIInstail.lua", "require 'lua/bell'");
    Publish("lua/bell.lua", bell);
    Update();
    EXPECT_THAT(Kept(), ElementsAre("data/elements/lua/bell.lua", "data/elements/lua/uiinstail.lua"));
    Play();
    EXPECT_TRUE(ElementHelper::GetEventID(100));
    Publish("lua/bell.lua", std::string(bell).replace(bell.find("100"), 3, "200"));
    Update();
    ElementHelper::ClearEvent();
    Play();
    EXPECT_FALSE(ElementHelper::GetEventID(100));
    EXPECT_TRUE(ElementHelper::GetEventID(200));
}

TEST_F(ElementFilesTest, ManyScriptedLivesLeaveNothingBehind) {
    Publish("lua/uiinstail.lua",
            "LuaNode.Regesiter('bell', {Init = function(self, node) return setmetatable({node = node, sounds = {}}, "
            "{__index = self}) end, OnUpdate = function(self) self.sounds[#self.sounds + 1] = {'dong'} "
            "self.node.host:SetUserData(7, 'dong') return 0 end})");
    Update();
    ElementFile::Load(R"([
        {"type": "Element", "value": {"InstanceID": 1, "mState": [{"type": "ElementState",
            "value": {"m_Nodes": [{"type": "LuaEnv", "value": {}}]}}]}},
        {"type": "Element", "value": {"InstanceID": 2, "mState": [{"type": "ElementState",
            "value": {"m_Nodes": [{"type": "LuaNode", "value": {"url": "bell"}}]}}]}}])");
    const auto host = std::make_shared<Entity>();
    host->AttachElement(1);
    const auto live = [&](int lives) {
        while (lives-- > 0) {
            const auto element = host->AttachElement(2);
            for (int update = 0; update < 3; ++update) host->OnUpdate();
            host->DetachElement(*element);
            host->OnUpdate();
        }
        return mallinfo2().uordblks;
    };
    const size_t before = live(2000), after = live(8000);
    EXPECT_LT(after, before + 200'000) << "what is still to be collected";
    EXPECT_EQ(std::get<std::string>(host->GetUserData(7)), "dong");
    host->OnDestroy();  // the host and its scripts hold each other: this frees both
}

TEST_F(ElementFilesTest, ScriptsPutFiguresIntoTheScene) {
    LoadProducts();
    Publish("lua/uiinstail.lua", R"(
        local Guard = {}
        function Guard:Init(node)
            assert(Element.GetElementByName(UtilsHelper.CalculateHash('Camp')) == 1)
            local place = node.host:GetUserData(UtilsHelper.CalculateHash('gameObject'))
            local figure = ElementHelper.Instantiate(ElementHelper.getValue(node.types.model), place)
            ElementHelper.SetPosition(figure, 3, 0, 0)
            local bones = ElementHelper.AddSkeletonAnimation(ElementHelper.getValue(node.types.bones), figure)
            ElementHelper.PlayAnimation(bones, 'run', true)
            return self
        end
        function Guard:OnUpdate() return 0 end
        LuaNode.Regesiter('guard', Guard))");
    Update();
    const auto asset = [](const char* key, const char* kind, EABType type) {
        const std::string bundle = VurHotfixFramework::ResourcesManager::GetBundleNameByType(type, "1010");
        return engine::Format(
            R"({{"type": "LuaVar", "value": {{"key": "{0}", "value":
                {{"type": "{1}", "value": {{"assetname": "{2}", "bundlename": "1010"}}}}}}}})",
            key, kind, bundle);
    };
    ElementFile::Load(R"([{"type": "Element", "value": {"InstanceID": 1, "name": "Camp",
        "mState": [{"type": "ElementState",
        "value": {"m_Nodes": [{"type": "Parallel", "value": {"childs": [{"type": "LuaEnv", "value": {}},
            {"type": "LuaNode", "value": {"url": "guard", "types": [)" +
                      asset("model", "GameObjectVar", EABType::Unit) + "," +
                      asset("bones", "AssetObjectVar", EABType::UnitSkeletonInfo) + "]}}]}}]}}]}}]");
    engine::Node* place = engine::Node::Create("Camp");
    const auto host = std::make_shared<Entity>();
    host->SetUserData(static_cast<int>(ElementFile::CalculateHash("gameObject")), ToScripts(place));
    const auto element = host->AttachElement(1);
    for (int frame = 0; frame < 3; ++frame) host->OnUpdate();
    ASSERT_EQ(place->ChildCount(), 1u);
    EXPECT_EQ(place->Child(0)->LocalPosition().x, 3);
    EXPECT_EQ(place->Child(0)->Get<engine::Skeleton>()->Playing(), "run");
    EXPECT_EQ(Loads(EABType::Unit, "1010"), 1);
    ElementHelper::DestroySceneObjects();
    EXPECT_EQ(place->ChildCount(), 0u);
    host->OnDestroy();
    ResourceMgr::Instance().Destory();
    EXPECT_EQ(Loads(EABType::Unit, "1010"), 0);
}

TEST_F(ElementFilesTest, ListsChangeNothingOutsideTheirFolder) {
    for (const char* name : {"../values.json", "a/../../values.json", "/tmp/values.json", "..\\values.json", "a/./b",
                             "", "..", "a/..", "elements/../../x"})
        Publish(name, "harm");
    files["SN.txt"] += "no line\r\n=\r\nwrong.lua=ABCDEF\r\nnowhere.lua=" + engine::Sha1("x") + "\r\n";
    files["wrong.lua"] = "something else";
    Publish("right.lua", "right");
    Publish("large.lua", std::string(9 << 20, ' '));
    files["SN.txt"] += std::string(1 << 20, '=');
    Update();
    EXPECT_THAT(Kept(), ElementsAre("data/elements/right.lua"));
    EXPECT_LT(ElementFiles::ReadList(std::string(1 << 20, '\n')).size(), 1u);
    std::string endless;
    for (int line = 0; line < 100'000; ++line) endless += "x=1\n";
    EXPECT_LT(ElementFiles::ReadList(endless).size(), 1000u);
    for (const char* name : {"../right.lua", "/etc/passwd", "a/../right.lua"})
        EXPECT_FALSE(ElementFiles::LoadFile(name)) << name;
}

TEST_F(ElementFilesTest, ScriptsThatCannotBeginAreGivenUp) {
    Publish("lua/uiinstail.lua", "while true do end");
    Publish("script.zip", "no archive");
    Update();
    const std::clock_t begin = std::clock();
    Play();
    EXPECT_LT(std::clock() - begin, 5 * CLOCKS_PER_SEC) << "one try in five frames";
    EXPECT_THAT(log->lines, testing::Contains(HasSubstr("takes too long")));
    log->lines.clear();
}
