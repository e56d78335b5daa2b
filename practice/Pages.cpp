// Pages of the server's web: where the gateway is, the texts before the login, the files of an update.
#include <fmt/format.h>

#include <filesystem>

#include "engine/system/File.h"
#include "engine/system/Sha1.h"
#include "practice/Sales.h"
#include "practice/Server.h"

namespace practice {

namespace {

const std::unordered_map<std::string_view, std::string_view> kTexts{
    {"/notice/preface.txt",
     "欢迎来到雾港旅团。\n\n出发之前，请阅读《用户协议》和《隐私政策》。点击标题可以查看全文；同意后即可开始旅程。"},
    {"/notice/user_agreement.txt",
     "用户协议\n\n这是练习服务器。这里的一切都只为练手：角色、物品和铜币不值一文，关掉服务器也不会有人难过。\n\n"
     "请善待雁回镇的居民。"},
    {"/notice/privacy_policy.txt",
     "隐私政策\n\n练习服务器只在您自己的机器上运行。账号与角色存放在本机的一个文件里，不会离开这台机器。"},
};

constexpr std::string_view kNotice =
    R"([{"title":"欢迎来到雁回镇","content":"雾散了一点，远处的钟又响了。\n\n这里是练习服务器：随意尝试，不必害怕失败。"},)"
    R"({"title":"半盏灯的告示","content":"今日特供：铜锅鱼汤。\n旅团招人，不问来处，只问去处。"}])";

// Returns a line for each file of elements and scripts, with the file's hash.
std::string ListOf(const std::filesystem::path& elements) {
    std::string list;
    if (!std::filesystem::is_directory(elements)) return list;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(elements))
        if (entry.is_regular_file())
            list += fmt::format("{}={}\r\n", entry.path().lexically_relative(elements).generic_string(),
                                engine::Sha1(engine::ReadFile(entry.path()).value_or("")));
    return list;
}

// Reads a file of the update; files of elements lie in the folder "elements".
std::optional<std::string> UpdateFile(const std::filesystem::path& folder, const std::string& name) {
    const auto path = std::filesystem::path(name).relative_path(), elements = folder / "elements";
    if (folder.empty() || std::ranges::find(path, "..") != path.end()) return std::nullopt;
    if (name == "SN.txt") return ListOf(elements);
    auto file = engine::ReadFile(folder / path);
    return file ? file : engine::ReadFile(elements / path);
}

}  // namespace

std::optional<std::string> Server::Page(const std::string& path) {
    constexpr std::string_view control = "/control/", updates = "/UpdateRes/", payment = "/pay/";
    if (path == "/gateway") return fmt::format("{}:{}", mOptions.address, PlatformPort());
    if (const auto text = kTexts.find(path); text != kTexts.end()) return std::string(text->second);
    if (path.starts_with("/notice") && path.ends_with(".json")) return std::string(kNotice);
    if (path.starts_with(control) && Control(std::string_view(path).substr(control.size()))) return "ok";
    if (path.starts_with(payment)) return TakePayment(*this, path.substr(payment.size()));
    if (path.starts_with(updates)) return UpdateFile(mOptions.update, path.substr(updates.size()));
    return std::nullopt;
}

}  // namespace practice
