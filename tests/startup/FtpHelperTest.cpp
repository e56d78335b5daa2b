#include "startup/log/FtpHelper.h"

#include <gtest/gtest.h>
#include <lzma.h>

#include <filesystem>

#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "startup/log/LogFile.h"
#include "support/FtpServer.h"

namespace fs = std::filesystem;

namespace {

std::string Unpacked(const std::string& packed) {
    lzma_stream stream = LZMA_STREAM_INIT;
    EXPECT_EQ(lzma_alone_decoder(&stream, UINT64_MAX), LZMA_OK);
    std::string bytes(1 << 20, '\0');
    stream.next_in = reinterpret_cast<const uint8_t*>(packed.data());
    stream.avail_in = packed.size();
    stream.next_out = reinterpret_cast<uint8_t*>(bytes.data());
    stream.avail_out = bytes.size();
    EXPECT_EQ(lzma_code(&stream, LZMA_FINISH), LZMA_STREAM_END);
    bytes.resize(stream.total_out);
    lzma_end(&stream);
    return bytes;
}

struct Ftp : testing::Test {
    const std::string folder = testing::TempDir() + "ftp";
    FtpServer server{"logs", "secret"};
    std::optional<FtpHelper> ftp;

    void SetUp() override {
        fs::remove_all(folder);
        fs::create_directories(folder);
        engine::Application::SetFolders(folder, folder, folder);
        ftp.emplace(server.Host(), "logs", "secret");
    }
    bool Waits(const std::function<bool()>& until) {
        for (int i = 0; i < 500 && !until(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return until();
    }
};

}  // namespace

TEST_F(Ftp, SendsTheLogUnderTheCharactersName) {
    ftp->Upload("Hero");  // nothing is recorded yet
    ftp->Attach();
    Logger::Log("first line");
    server.OnUpload([] { Logger::Log("while it is sent"); });
    ftp->Upload("../Hero/一");
    ASSERT_TRUE(Waits([&] { return !server.Files().empty() && !fs::exists(folder + "/log.unsent.txt"); }));
    const auto [name, packed] = *server.Files().begin();
    EXPECT_TRUE(server.Folders().contains("/_._Hero_一")) << name;
    EXPECT_TRUE(name.starts_with("/_._Hero_一/")) << name;
    EXPECT_NE(Unpacked(packed).find("first line\r\n"), std::string::npos);
    EXPECT_NE(engine::ReadFile(folder + "/log.txt")->find("while it is sent"), std::string::npos);
}

TEST_F(Ftp, SendsIntoTheFolderOfItsLogin) {
    server.SetHome("/home/logs");
    ftp->Attach();
    Logger::Log("a line");
    ftp->Upload("Hero");
    ASSERT_TRUE(Waits([&] { return !server.Files().empty(); }));
    EXPECT_TRUE(server.Files().begin()->first.starts_with("/home/logs/Hero/"));
}

TEST_F(Ftp, KeepsTheEndOfALogThatNobodyTakes) {
    LogFile log(folder + "/long.txt", 1000);
    for (int line = 0; line < 1000; ++line) {
        log.Log("line " + std::to_string(line));
        if (line % 100 == 99) log.MoveTo(folder + "/unsent.txt");
    }
    log.Log("line 1000");
    EXPECT_EQ(fs::file_size(folder + "/unsent.txt"), 1000u);
    EXPECT_NE(engine::ReadFile(folder + "/unsent.txt")->find("line 999"), std::string::npos);
}

TEST_F(Ftp, KeepsWhatCouldNotBeSentForTheNextTime) {
    ftp->Attach();
    Logger::Log("first line");
    server.RefuseUploads(true);
    ftp->Upload("Hero");
    ftp.emplace(server.Host(), "logs", "secret");  // as in the next run of the game
    ftp->Attach();
    Logger::Log("second line");
    server.RefuseUploads(false);
    ftp->Upload("");
    ASSERT_TRUE(Waits([&] { return !server.Files().empty(); }));
    const auto [name, packed] = *server.Files().begin();
    EXPECT_TRUE(name.starts_with("/0000/")) << name;
    const std::string sent = Unpacked(packed);
    EXPECT_LT(sent.find("first line"), sent.find("second line"));
}

TEST_F(Ftp, GoesOnWithABrokenOffDownload) {
    EXPECT_TRUE(ftp->FtpMakeDir("logs"));
    EXPECT_FALSE(ftp->FtpMakeDir("logs"));
    ftp->SetRemotePath("logs/");
    EXPECT_EQ(ftp->RemotePath(), "/logs/");
    server.Put("/logs/file", "0123456789");
    engine::WriteFile(folder + "/file", "abcd");
    EXPECT_TRUE(ftp->Download("file", folder + "/file"));
    EXPECT_EQ(engine::ReadFile(folder + "/file"), "abcd456789");
    EXPECT_FALSE(ftp->Download("missing", folder + "/other"));
    EXPECT_FALSE(ftp->Upload(folder + "/missing", "x"));
}

TEST_F(Ftp, StaysOutWithAWrongPassword) {
    engine::WriteFile(folder + "/file", "abcd");
    FtpHelper other("FTP://" + server.Host(), "logs", "wrong");
    EXPECT_TRUE(other.Host().starts_with("FTP://"));
    EXPECT_FALSE(other.Upload(folder + "/file", "file"));
    EXPECT_TRUE(server.Files().empty());
}
