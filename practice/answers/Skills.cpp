// Module 14: the skills on the bars, and training them.
#include "tables/catalogue/Skills.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Tasks.h"
#include "practice/Training.h"
#include "protocol/Building.h"
#include "protocol/CreateRole.h"
#include "protocol/Skill.h"
#include "protocol/SkillCommands.h"
#include "protocol/Units.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

// Valid places run from 0 to 4.
constexpr int kPlaces = 5;

// Also serves as a test that the player has the skill: some callers ignore the result.
Msg::SkillData& Known(Player& player, int skill) {
    return Need(Find(player.Character().SkillInfo->SkillInfo, &Msg::SkillData::SkillId, skill));
}

// Chooses the bar by the skill's table row: UseType 1 goes to CampSlot, anything else, a skill
// without a row included, to BattleSlot. Placing and removing both ask here, so they work on the
// same bar.
std::vector<std::shared_ptr<Msg::SkillSlot>>& Places(Player& player, int skill) {
    const auto* row = SkillBaseManager::instance().Find(skill);
    Msg::CharacterSkill& skills = *player.Character().SkillInfo;
    return row && row->UseType == 1 ? skills.CampSlot : skills.BattleSlot;
}

const On<C2L_ReqAddSkillToSlot, L2C_RspAddSkillToSlot> sPlace([](Player& player, const Msg::C2L_AddSkillToSlot& request,
                                                                 auto& reply) {
    reply.SkillId = request.SkillId;
    reply.Slot = request.Slot;
    Known(player, request.SkillId);
    if (request.Slot < 0 || request.Slot >= kPlaces) Refuse();
    PlaceSkill(Places(player, request.SkillId), request.SkillId, request.Slot);
});

const On<C2L_ReqDelSkillSlot, L2C_RspDelSkillSlot> sTakeOut([](Player& player, const Msg::C2L_DelSkillSlot& request,
                                                               auto& reply) {
    reply.SkillId = request.SkillId;
    if (!Remove(Places(player, request.SkillId), &Msg::SkillSlot::SkillId, request.SkillId)) Refuse();
});

// ---- Training skills

int HallLimit(Player& player) {
    // Level 1 applies to a player who has no Training building yet.
    int level = 1;
    for (const auto& building : player.State<Msg::L2C_BuildingInfo>().BuildMsg)
        if (building->BuildType == Msg::BuildType::Training) level = building->Level;
    return Need(SkillTrainingBaseManager::instance().Find(level)).skillLevelLimit;
}

// Adds experience and climbs as far as it pays for. If level 1 costs 100 and level 2 costs 150,
// then 260 with a limit of 3 leaves 160 at level 2 and 10 at level 3. What the limit holds back
// stays in Exp and counts once the limit is higher.
void AddExperience(Msg::SkillData& skill, int limit, int experience) {
    skill.Exp += experience;
    while (skill.Level < limit) {
        const auto* row = SkillAttributeBaseManager::instance().Find(skill.SkillId, skill.Level);
        // A row without a positive cost ends the climb, since it would otherwise raise the skill
        // for nothing.
        if (!row || row->skillExp <= 0 || skill.Exp < row->skillExp) break;
        // The next level needs a row as well, so Level never moves to one that the table lacks.
        if (!SkillAttributeBaseManager::instance().Find(skill.SkillId, skill.Level + 1)) break;
        skill.Exp -= row->skillExp;
        ++skill.Level;
    }
}

// The lower of the two limits holds: a character of level 12 with a hall limit of 10 trains up to
// 10.
int Limit(Player& player) { return std::min(static_cast<int>(player.Character().Level), HallLimit(player)); }

// A higher character level can raise Limit, so experience held back until now may be enough for
// more levels.
const When sRises(Moment::Rises, &RaiseSkills);

const On<C2L_ReqSkillTraining, L2C_RspSkillTraining> sTrain([](Player& player, const Msg::C2L_SkillTraining& request,
                                                               auto& reply) {
    reply.SkillId = request.SkillId;
    Msg::SkillData& skill = Known(player, request.SkillId);
    Train(player, skill, Limit(player));
    reply.Level = skill.Level;
    reply.Exp = skill.Exp;
});

// A training that takes hours. MessyBase lists one for each HangUpType: "item-count,hours-experience|...".
struct Offer {
    int item = 0, count = 0, hours = 0, experience = 0;
};
// Reads the offer at the index given by kind. A group "5-2,8-300" means two of item 5 for a lesson
// of 8 hours that brings 300 experience. A group must have exactly these two pairs, as both are
// read below.
Offer OfferOf(int kind) {
    constexpr int kOffers = 5;  // row of MessyBase
    const auto offers = VurHotfixRunTime::ParsePairGroups(Need(MessyBaseManager::instance().Find(kOffers)).content);
    const auto index = static_cast<size_t>(std::max(kind, 0));
    if (index >= offers.size() || offers[index].size() != 2) Refuse();
    const auto &price = offers[index][0], &lesson = offers[index][1];
    return {price.id, static_cast<int>(price.count), lesson.id, static_cast<int>(lesson.count)};
}

const On<C2L_ReqSkillTrainingHangUp, L2C_RspSkillTrainingHangUp> sStart([](Player& player,
                                                                           const Msg::C2L_SkillTrainingHangUp& request,
                                                                           auto& reply) {
    auto& lesson = player.Character().SkillInfo->Hangup;
    if (!lesson) lesson = std::make_shared<Msg::SkillHangUp>();
    Known(player, request.SkillId);
    // A SkillId other than 0 marks a running lesson, so there's only one at a time. Negative kinds
    // must be refused here, because OfferOf would treat them as 0.
    if (lesson->SkillId || request.HangUpType < 0) Refuse();
    const Offer offer = OfferOf(request.HangUpType);
    // Paying comes before the lesson is written, so a payment that fails starts nothing.
    Pay(player, {{offer.item, offer.count}});
    lesson->SkillId = reply.SkillId = request.SkillId;
    lesson->FinishTime = reply.FinishTime = Now() + offer.hours * kHour;
    // The request is kept as state because the claim needs its HangUpType to find the experience
    // again.
    player.State<Msg::C2L_SkillTrainingHangUp>() = request;
    Progress(player, Deed::Train);
});

// Gives cancel and claim the running lesson, and refuses if there is none. The result refers to
// the stored lesson, so clearing it there ends it.
Msg::SkillHangUp& Lesson(Player& player) {
    Msg::SkillHangUp& lesson = Need(player.Character().SkillInfo->Hangup);
    if (!lesson.SkillId) Refuse();
    return lesson;
}

const On<C2L_ReqCancelSkillTrainingHangUp, L2C_RspCancelSkillTrainingHangUp> sCancel([](Player& player, const auto&,
                                                                                        auto& reply) {
    Msg::SkillHangUp& lesson = Lesson(player);
    reply.SkillId = lesson.SkillId;
    // Clearing sets SkillId back and frees the place for another lesson, so the answer must copy
    // the id first. The price isn't returned.
    lesson = {};
});

const On<C2L_ReqSkillExp, L2C_RspSkillExp> sClaim([](Player& player, const auto&, auto& reply) {
    Msg::SkillHangUp& lesson = Lesson(player);
    // Claiming is allowed from the exact finishing time on.
    if (lesson.FinishTime > Now()) Refuse();
    Msg::SkillData& skill = Known(player, lesson.SkillId);
    // The experience is read from the table now, not when the lesson began, and the limit is also
    // the present one. The lesson is cleared only afterwards, as its SkillId was needed to find
    // the skill.
    AddExperience(skill, Limit(player), OfferOf(player.State<Msg::C2L_SkillTrainingHangUp>().HangUpType).experience);
    lesson = {};
    reply.SkillId = skill.SkillId;
    reply.Level = skill.Level;
    reply.Exp = skill.Exp;
});

}  // namespace

// Adds no experience but lets AddExperience spend what is stored under the present limit. The
// client is told once, after all skills, and only if a level changed.
void RaiseSkills(Player& player) {
    bool hasRisen = false;
    for (const auto& skill : player.Character().SkillInfo->SkillInfo) {
        const int before = skill->Level;
        AddExperience(*skill, Limit(player), 0);
        hasRisen |= skill->Level != before;
    }
    if (hasRisen) TellChanged(player, Flag::SkillInfo);
}

void Train(Player& player, Msg::SkillData& skill, int limit) {
    const auto& row = Need(SkillAttributeBaseManager::instance().Find(skill.SkillId, skill.Level));
    // Both tests come before Pay, so no price is taken for a skill that is at its limit or has no
    // further cost.
    if (skill.Level >= limit || row.skillExp <= 0) Refuse(ErrorCode::SkillCanNotTraining);
    Pay(player, {{row.tariningCost.ID, row.tariningCost.Num}});
    AddExperience(skill, limit, row.tariningExp);
    Progress(player, Deed::Train);
}

}  // namespace practice
