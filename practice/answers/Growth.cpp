// Modules 14, 47 and 66: skills, levels beyond the highest, and lives before this one.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "protocol/Skill.h"
#include "protocol/SkillCommands.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

constexpr int kPlaces = 5;

const AtFirst<Msg::L2C_TransferInfo> sLives([](Player&, Msg::L2C_TransferInfo& info) {
    info.LimitLv = 80;
    info.EquipLimitLv = 70;
});

std::vector<std::shared_ptr<Msg::SkillSlot>>& Places(Msg::CharacterSkill& skills, int skill) {
    const auto* row = SkillBaseManager::instance().Find(skill);
    return row && row->UseType == 1 ? skills.CampSlot : skills.BattleSlot;
}

const On<C2L_ReqAddSkillToSlot> sPlace([](Player& player, const Msg::C2L_AddSkillToSlot& request) {
    auto& character = player.State<Msg::CharacterData>();
    auto& skills = *character.SkillInfo;
    const auto isIt = [&](const auto& one) { return one->SkillId == request.SkillId; };
    const bool isKnown = std::ranges::any_of(skills.SkillInfo, isIt) && request.Slot >= 0 && request.Slot < kPlaces;
    if (isKnown) {
        auto& places = Places(skills, request.SkillId);
        std::erase_if(places, [&](const auto& one) { return isIt(one) || one->Slot == request.Slot; });
        places.push_back(std::make_shared<Msg::SkillSlot>());
        places.back()->SkillId = request.SkillId;
        places.back()->Slot = request.Slot;
    }
    player.Send<L2C_RspAddSkillToSlot>([&](auto& reply) {
        reply.Result = isKnown ? kOk : kRefused;
        reply.SkillId = request.SkillId;
        reply.Slot = request.Slot;
    });
});

const On<C2L_ReqDelSkillSlot> sTakeOut([](Player& player, const Msg::C2L_DelSkillSlot& request) {
    auto& character = player.State<Msg::CharacterData>();
    std::erase_if(Places(*character.SkillInfo, request.SkillId),
                  [&](const auto& one) { return one->SkillId == request.SkillId; });
    player.Send<L2C_RspDelSkillSlot>([&](auto& reply) { reply.SkillId = request.SkillId; });
});

}  // namespace

}  // namespace practice
