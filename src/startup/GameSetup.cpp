#include "startup/GameSetup.h"

#include <pugixml.hpp>

#include "engine/Asset.h"
#include "engine/system/Bundle.h"
#include "startup/basics/Utility.h"

namespace {

std::string& OtherServer() {
    static std::string hostAndPort;
    return hostAndPort;
}

std::string Address(std::string_view text) {
    std::string address(Utility::Text::Trim(text));
    const size_t host = address.find("://");
    if (OtherServer().empty() || host == std::string::npos) return address;
    const size_t end = std::min(address.find('/', host + 3), address.size());
    return address.replace(host + 3, end - host - 3, OtherServer());
}

}  // namespace

GameSetup& GameSetup::instance() {
    static GameSetup setup;
    return setup;
}

void GameSetup::UseServer(std::string hostAndPort) { OtherServer() = std::move(hostAndPort); }

bool GameSetup::Load() {
    const auto* setting = engine::Resources::Load<engine::TextAsset>("setting");
    if (!setting) return false;
    instance().Read(setting->text);
    return true;
}

void GameSetup::Read(const std::string& xml) {
    pugi::xml_document document;
    const auto parsed = document.load_buffer(xml.data(), xml.size());
    if (!parsed) throw std::runtime_error(std::string("setting: ") + parsed.description());
    const pugi::xml_node setup = document.child("Setup");
    const auto element = [&](const char* name) {
        const pugi::xml_node found = setup.child(name);
        if (!found) throw std::runtime_error(std::string("setting lacks ") + name);
        return std::string_view(found.child_value());
    };
    DNS = Address(element("dns"));
    IsPublish = element("publish") == "1";
    NoticeUrl = Address(element("notice"));
    UpdateUrl = Address(element("update"));
    GmCode = Utility::Text::Trim(setup.child("gm").child_value());

    const pugi::xml_node log = setup.child("log");
    logServer = {log.attribute("host").value(), log.attribute("username").value(), log.attribute("password").value()};
}
