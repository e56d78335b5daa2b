#include "features/stories/ShowSpeaker.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

engine::Node* ShowSpeaker(IconOwner& icons, engine::Node* talk, int unit) {
    constexpr int kPlayersVoice = 6008;
    const bool isPlayer = unit == kPlayerSpeaks, isRole = isPlayer || unit == kPlayersVoice;
    engine::Node *role = GameObj::Find(talk, "Role"), *npc = GameObj::Find(talk, "Npc");
    GameObj::SetActive(role, isRole);
    GameObj::SetActive(npc, !isRole);
    engine::Node* side = isRole ? role : npc;
    const auto& character = Game::Get<CharacterDataController>();
    const UnitBase* speaker = isPlayer ? character.UnitBase() : UnitBaseManager::instance().Find(unit);
    GameObj::Find<engine::Text>(side, "NameText")
        ->SetText(isPlayer  ? engine::PlainWords(character.Name())
                  : speaker ? speaker->Name
                            : "");
    icons.SetIcon(GameObj::Find<engine::Image>(side, "Icon"), EIconType::Unit, speaker ? speaker->bust : "");
    return side;
}

}  // namespace VurHotfixRunTime
