#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "startup/Game.h"
#include "startup/GameSetup.h"
#include "startup/basics/Crc.h"
#include "startup/bundles/FileHelper.h"
#include "startup/screens/TempUIMgr.h"
#include "startup/update/UpdaterManager.h"
#include "support/HttpServer.h"
#include "support/TestFolder.h"

using namespace VurBaseFramework;

namespace {

template <class T>
void Put(std::string& bytes, T value) {
    for (size_t i = 0; i < sizeof value; ++i) bytes += static_cast<char>(static_cast<uint64_t>(value) >> 8 * i);
}

std::string Name(std::string_view bytes) { return std::to_string(Crc::Crc32(bytes)); }

// Makes all files that a release publishes, by their names on the server.
struct Release {
    uint8_t major = 1;
    std::map<std::string, std::string> contents;  // files by the names that clients ask for
    uint16_t size = 1;                            // size of each file in kilobytes, as listed
    uint32_t salt = 0;                            // other than 0: the files' listed hashes are no checksums
    bool isListSalted = false;                    // true: the list's own hash is no checksum, either

    std::map<std::string, std::string> Files() const {
        std::string list, version;
        std::map<std::string, std::string> files;
        Put(list, static_cast<int32_t>(contents.size()));
        for (const auto& [name, content] : contents) {
            Put(list, Crc::Crc32(name));
            Put(list, Crc::Crc32(content) ^ salt);
            Put(list, uint8_t{0});
            Put(list, size);
            files[std::to_string(Crc::Crc32(content) ^ salt)] = content;
        }
        Put(version, major);
        Put(version, uint8_t{0});
        Put(version, int32_t{1});
        const uint32_t own = Crc::Crc32(list) ^ (isListSalted ? salt : 0);
        Put(version, own);
        files[std::to_string(own)] = list;
        files[FileHelper::ResVersionFile()] = version;
        return files;
    }
};

const std::map<std::string, std::string> kLayouts{
    {"UIRoot.xml", "<Node name='UIRoot'><Node name='CanvasRoot'/></Node>"},
    {"MessageBoxUI.xml",
     "<Node name='MessageBoxUI'><Text name='Text_Tip'/><Node name='Button_Mid'><Text name='Text'/></Node></Node>"},
};

struct Update : testing::Test {
    TestFolder folder;
    std::mutex lock;
    std::map<std::string, std::string> served;  // whole answers, by the requests' paths
    std::vector<std::string> asked;
    HttpServer server{[this](const std::string& request) { return Answer(request); }};
    int finished = 0;

    void SetUp() override {
        engine::Application::SetFolders(folder / "data", folder / "package", folder / "cache");
        engine::BundleFile packed{"resources.ab", false, {}, {}};
        for (const auto& [name, xml] : kLayouts) packed.files.push_back({name, xml});
        engine::WriteFile(folder / "package/resources.ab", packed.Pack());

        GameSetup& setup = GameSetup::instance() = {};
        setup.UpdateUrl = server.Address() + "UpdateRes/";
        setup.IsCodeUpdate = false;
        PathHelper::Initalize();
        TempUIMgr::Instance().Init();
    }
    void TearDown() override {
        UpdaterManager::Instance().Reset();
        TempUIMgr::Instance().Reset();
        engine::Scene::Clear();
        GameSetup::instance() = {};
    }

    void Package(const Release& release) {
        for (const auto& [name, bytes] : release.Files())
            engine::WriteFile(folder / ("package/" + name + ".bytes"), bytes);
    }
    static std::string Path(const std::string& name) {
        return "/UpdateRes/" + engine::Application::Platform() + "/" + name;
    }
    void Serve(const Release& release) {
        const std::lock_guard guard(lock);
        for (const auto& [name, bytes] : release.Files()) served[Path(name)] = HttpServer::Reply(bytes);
    }
    std::string Answer(const std::string& request) {
        const std::string path = request.substr(4, request.find(' ', 4) - 4);
        const std::lock_guard guard(lock);
        asked.push_back(path);
        const auto found = served.find(path);
        if (found == served.end()) return HttpServer::Reply("", "404 Not Found");
        std::string answer = found->second;
        if (path == brokenOff) {
            brokenOff.clear();
            answer.pop_back();
        }
        std::ranges::replace(answer, '*', static_cast<char>('0' + asked.size() % 10));  // a new digit each time
        return answer;
    }
    std::string brokenOff;  // the answer for this path ends halfway once
    bool Asked(std::string_view content) {
        const std::lock_guard guard(lock);
        return std::ranges::count(asked, Path(Name(content))) > 0;
    }

    void Start() {
        finished = 0;
        UpdaterManager::Instance().StartUpdate([this](bool succeed) { finished += succeed; });
    }
    static engine::Node* Box() {
        engine::Node* box = engine::Scene::Find("MessageBoxUI(Clone)");
        return box && box->ActiveSelf() ? box : nullptr;
    }
    // Waits until the update has finished or tells the player something.
    void Wait() {
        for (int i = 0; i < 5000 && !finished && !Box(); ++i) {
            engine::FrameLoop::Step(0.01f);
            UpdaterManager::Instance().Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    static void Press() {
        engine::PointerEvent press;
        Box()->Find<engine::PointerReceiver>("Button_Mid")->click(press);
    }
    static std::string Text(const std::string& label) { return Box() ? Box()->Find<engine::Text>(label)->Value() : ""; }
    static std::string Table(const std::string& name) {
        const auto bytes = FileHelper::LoadBytesFile(name, EBytesFileType::Table);
        return bytes ? std::string(bytes->begin(), bytes->end()) : "none";
    }
    std::string Local(std::string_view content) {
        return folder / ("data/" + engine::Application::ProductName() + "/" + Name(content));
    }
};

const Release kOld{1, {{"table/A.tbl", "old a"}, {"table/B.tbl", "b"}}};
const Release kNew{1, {{"table/A.tbl", "new a"}, {"table/B.tbl", "b"}, {"table/C.tbl", "new c"}}};

}  // namespace

TEST_F(Update, DownloadsOnlyWhatChanged) {
    Package(kOld);
    Serve(kNew);
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(Asked("new a") && Asked("new c"));
    EXPECT_FALSE(Asked("b"));
    ResourcesSystem::Init();
    EXPECT_EQ(Table("A.tbl") + Table("B.tbl") + Table("C.tbl"), "new abnew c");
    EXPECT_EQ(Table("D.tbl"), "none");

    asked.clear();
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(asked, std::vector{Path(FileHelper::ResVersionFile())});
}

TEST_F(Update, FetchesAFileAgainThatBrokeOff) {
    Package(kOld);
    Serve(kNew);
    brokenOff = Path(Name("new a"));
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(engine::ReadFile(Local("new a")), "new a");
}

TEST_F(Update, FetchesFilesWhoseSizeIsListedAsNothing) {
    Package(kOld);
    Release release = kNew;
    release.size = 0;
    Serve(release);
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(std::filesystem::exists(Local("new a")));
}

TEST_F(Update, LeavesItToTheServerHowItMakesItsHashes) {
    Package(kOld);
    Release release = kNew;
    release.salt = 1;
    for (const bool isListSalted : {true, false}) {
        std::filesystem::remove_all(folder / "data");
        release.isListSalted = isListSalted;
        Serve(release);
        for (const size_t most : {6, 3}) {
            asked.clear();
            Start();
            Wait();
            EXPECT_EQ(finished, 1);
            EXPECT_LE(asked.size(), most) << "not all of them again";
            ResourcesSystem::Init();
            EXPECT_EQ(Table("A.tbl") + Table("C.tbl"), "new anew c");
        }
    }
}

// A wrong file, for example an error page that came in its place, is replaced at the next start.
TEST_F(Update, ReplacesWhatItTookAmissAtTheNextStart) {
    Package(kOld);
    Serve(kNew);
    served[Path(Name("new a"))] = HttpServer::Reply("sorry");
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(engine::ReadFile(Local("new a")), "sorry");
    Serve(kNew);
    Start();
    Wait();
    EXPECT_EQ(engine::ReadFile(Local("new a")), "new a");
}

TEST_F(Update, ReplacesAFileThatRottedAndRemovesThoseOfEarlierReleases) {
    Package(kOld);
    Serve(kNew);
    Start();
    Wait();
    engine::WriteFile(Local("new a"), "nEw a");
    engine::WriteFile(Local("") + ".note", "not the update's");
    Start();
    Wait();
    EXPECT_EQ(engine::ReadFile(Local("new a")), "new a");

    Serve({1, {{"table/A.tbl", "newest a"}, {"table/C.tbl", "new c"}}});
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(engine::ReadFile(Local("new a")));
    EXPECT_TRUE(engine::ReadFile(Local("new c")) && engine::ReadFile(Local("newest a")));
    EXPECT_TRUE(engine::ReadFile(Local("") + ".note"));
}

TEST_F(Update, NeedsNoCodeFile) {
    GameSetup::instance().IsCodeUpdate = true;
    Package(kOld);
    Serve(kNew);
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(Asked("new a"));
}

TEST_F(Update, WaitsForTheRetryWhenTheServerMisbehaves) {
    const std::string good = "new a";
    struct Case {
        const char* what;
        std::string file, answer;
    };
    const std::string list = [] {
        for (const auto& [name, bytes] : kNew.Files())
            if (name == Name(bytes) && bytes.size() > 20) return bytes;
        return std::string();
    }();
    std::string endless = list;
    endless[3] = 0x7F;  // the list counts two billion files
    const std::vector<Case> cases{
        {"no such file", Name(good), HttpServer::Reply("sorry", "404 Not Found")},
        {"hangs up at once", Name(good), ""},
        {"hangs up half-way", Name(good), "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nne"},
        {"sends something else each time", Name(good), HttpServer::Reply("bad *")},
        {"sends a wrong list", Name(list), HttpServer::Reply(endless)},
        {"sends half a version", FileHelper::ResVersionFile(), HttpServer::Reply("12345")},
        {"sends no version", FileHelper::ResVersionFile(), HttpServer::Reply("")},
        {"is a login page", FileHelper::ResVersionFile(), HttpServer::Reply("<!DOCTYPE html><title>Wi-Fi</title>")},
        {"becomes a login page", Name(good), HttpServer::Reply("\r\n<!DOCTYPE html><title>Wi-Fi</title>")},
        {"becomes an old login page", Name(good), HttpServer::Reply("<HTML><TITLE>Wi-Fi</TITLE></HTML>")},
    };
    Package(kOld);
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        std::filesystem::remove_all(folder / "data");
        Serve(kNew);
        served[Path(one.file)] = one.answer;
        Start();
        Wait();
        EXPECT_EQ(finished, 0);
        EXPECT_EQ(Text("Text_Tip"), "过程中发生错误 按下按钮我们将重新尝试");
        EXPECT_FALSE(std::filesystem::exists(Local(good)));

        Serve(kNew);
        ASSERT_TRUE(Box());
        Press();
        Wait();
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(engine::ReadFile(Local(good)), good);
    }
}

TEST_F(Update, TellsThePlayerWhenNothingCanBeWritten) {
    Package(kOld);
    Serve(kNew);
    engine::WriteFile(folder / "data", "a file where the folder should be");
    Start();
    Wait();
    EXPECT_EQ(finished, 0);
    EXPECT_EQ(Text("Text"), "重试");
}

TEST_F(Update, ReplacesADamagedListOfItsOwn) {
    Package(kOld);
    Serve(kNew);
    Start();
    Wait();
    for (const auto& file : std::filesystem::directory_iterator(Local("").substr(0, Local("").rfind('/'))))
        if (std::filesystem::file_size(file) > 20) std::filesystem::resize_file(file, 20);
    Start();
    Wait();
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(Box());
}

TEST_F(Update, AsksForANewClientAfterAMajorVersion) {
    Package(kOld);
    Release release = kNew;
    release.major = 2;
    Serve(release);
    Start();
    Wait();
    EXPECT_EQ(Text("Text_Tip"), "检测到新版本，请重新下载最新版本安装包！");
    Press();
    EXPECT_TRUE(engine::Application::Quitting());
    EXPECT_EQ(finished, 0);
}

TEST_F(Update, HasNothingToDoInDevelopment) {
    GameSetup::instance().IsPublish = false;
    Start();
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(asked.empty());
}

TEST(VersionData, ReadsTenBytes) {
    using namespace std::string_view_literals;
    const VersionData data = VersionData::LoadVersionData("\x01\x02\x03\0\0\0\x2A\0\0\0"sv);
    EXPECT_EQ(data.version(), "1.2.3");
    EXPECT_EQ(data.ResDescCrc, 42u);
    EXPECT_FALSE(VersionData::LoadVersionData("\x01\x02").initalize);
}

TEST(ResourcesSystem, KeepsTheFirstOfTwoEntries) {
    std::string list;
    Put(list, int32_t{3});
    for (const auto& [key, hash, position] : {std::tuple(7u, 1u, 1), {7u, 2u, 0}, {8u, 3u, 2}}) {
        Put(list, key);
        Put(list, hash);
        Put(list, static_cast<uint8_t>(position));
        Put(list, uint16_t{65535});
    }
    const auto read = ResourcesSystem::LoadResDescInfo(list);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->At(7), (ResourcesSystem::ResInfo{1, ResourcesSystem::EResPos::StreamAsset, 65535}));
    EXPECT_EQ(read->At(8).ResPos, ResourcesSystem::EResPos::Resource);
    EXPECT_FALSE(ResourcesSystem::LoadResDescInfo(list.substr(0, list.size() - 1)));
}

TEST(Crc, AgreesWithTheCatalogue) {
    EXPECT_EQ(Crc::Crc32("123456789"), 0xCBF43926u);
    EXPECT_EQ(Crc::Crc64("123456789"), 0x62EC59E3F1A4F00Au);
}

TEST(GameSetup, ReadsTheSetting) {
    GameSetup setup;
    setup.Read(
        "<Setup><dns> http://a/b </dns><publish> "
        "1</publish><notice>\nx\n</notice><update>http://c:1/d/</update></Setup>");
    EXPECT_EQ(setup.DNS, "http://a/b");
    EXPECT_EQ(setup.NoticeUrl, "x");
    EXPECT_FALSE(setup.IsPublish);
    GameSetup::UseServer("10.0.0.1:99");
    setup.Read(
        "<Setup><dns>http://a/b</dns><publish>1</publish><notice>x</notice><update>http://c:1/d/</update></Setup>");
    GameSetup::UseServer("");
    EXPECT_EQ(setup.DNS + setup.UpdateUrl, "http://10.0.0.1:99/bhttp://10.0.0.1:99/d/");
    EXPECT_TRUE(setup.IsPublish);
    EXPECT_THROW(setup.Read("<Setup><dns/></Setup>"), std::runtime_error);
}
