#include "battle/playback/skills/BTSkillDataMgr.h"

#include "battle/playback/actions/Actions.h"
#include "battle/playback/actions/Conditions.h"
#include "protocol/SkillData.h"
#include "rules/StateKind.h"
#include "startup/bundles/FileHelper.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using namespace BT;

namespace {

using Type = Msg::EBTSkillNodeType;

void ActionCheckUnitDead(BTDatabase&) {}  // does nothing: the report names the dead
void ActionLog(BTDatabase&, std::string text) { Logger::Log(text); }
Course ActionWait(BTDatabase&, float seconds) { co_await Seconds{seconds}; }
Course ActionWaitRandom(BTDatabase&, int least, int most) {
    co_await Seconds{static_cast<float>(least + std::rand() % std::max(most - least + 1, 1)) * 0.001f};
}

// Makes a leaf that runs the action with this record; null without a record.
template <auto Action, class T>
BTNodePtr Play(const std::shared_ptr<T>& record) {
    return record ? Do<Action>(Record<T>(record)) : nullptr;
}

BTNodePtr Convert(const Msg::BTSkillNodeData& data);

BTNodePtr Leaf(const Msg::BTSkillNodeData& data) {
    switch (data.NodeType) {
        case Type::IsCrit: return If<ConditionIsCrit>();
        case Type::IsSelfAsTarget: return If<ConditionIsSelfAsTarget>();
        case Type::IsCounterAtk: return If<ConditionIsCounterAtk>();
        case Type::IsTargetAsPlayer: return If<ConditionIsTargetAsPlayer>();
        case Type::IsAdditionalDamage:
            return data.ConditionalIsAdditionalDamageData
                       ? If<ConditionlsAdditionalDamage>(data.ConditionalIsAdditionalDamageData->ActorType,
                                                         data.ConditionalIsAdditionalDamageData->TargetIndex)
                       : nullptr;
        case Type::ActionLog: return data.ActionLog ? Do<ActionLog>(data.ActionLog->LogContent) : nullptr;
        case Type::ActionWait:
            return data.ActionWait ? Do<ActionWait>(static_cast<float>(data.ActionWait->WaitTime) * 0.001f) : nullptr;
        case Type::ActionWaitRandom:
            return data.ActionWaitRandom
                       ? Do<ActionWaitRandom>(data.ActionWaitRandom->MinTime, data.ActionWaitRandom->MaxTime)
                       : nullptr;
        case Type::ActionPlayAnimation: return Play<ActionPlayAnimation>(data.ActionPlayAnimation);
        case Type::ActionPlayEffect: return Play<ActionPlayEffect>(data.ActionPlayEffect);
        case Type::ActionUnitCloseup: return Play<ActionUnitCloseup>(data.ActionUnitCloseup);
        case Type::ActionCameraCloseup: return Play<ActionCameraCloseup>(data.ActionCameraCloseup);
        case Type::ActionUnitMovement: return Play<ActionUnitMovement>(data.ActionUnitMovement);
        case Type::ActionResetUnit: return Play<ActionResetUnit>(data.ActionResetUnit);
        case Type::ActionResetCamera: return Play<ActionResetCamera>(data.ActionResetCamera);
        case Type::ActionConnectExSkill: return Do<ActionConnectExSkill>();
        case Type::ActionSceneObjCloseup: return Play<ActionSceneObjCloseup>(data.ActionSceneObjCloseup);
        case Type::ActionPlayEffectEx: return Play<ActionPlayEffectEx>(data.ActionPlayEffectEx);
        case Type::ActionPlaySound: return Play<ActionPlaySound>(data.ActionPlaySound);
        case Type::ActionUnitCloseupOffset: return Play<ActionUnitCloseupOffset>(data.ActionUnitCloseupOffset);
        case Type::ActionCheckUnitDead: return Do<ActionCheckUnitDead>();
        default: return nullptr;
    }
}

BTNodePtr Decorator(const Msg::BTSkillNodeData& data) {
    const auto& first = data.ChildNodes.empty() ? nullptr : data.ChildNodes.front();
    BTNodePtr child = first ? Convert(*first) : nullptr;
    if (!child) return nullptr;
    if (data.NodeType == Type::DecoratorAlwaySucceed) return std::make_unique<BTAlwaySucceed>(std::move(child));
    if (data.NodeType == Type::DecoratorTimer && data.DecoratorTimer)
        return std::make_unique<BTTimer>(static_cast<float>(data.DecoratorTimer->Interval) * 0.001f, std::move(child));
    if (data.NodeType == Type::DecoratorDelay && data.DecoratorDelay)
        return std::make_unique<BTDelay>(static_cast<float>(data.DecoratorDelay->Delay) * 0.001f, std::move(child));
    if (data.NodeType == Type::DecoratorIsHited && data.DrtIsHited)
        return std::make_unique<BTWhen>(
            [index = data.DrtIsHited->TargetIndex](const BTDatabase& stage) { return DrtIsHited(stage, index); },
            std::move(child));
    if (data.NodeType == Type::DrtIsEqualClearObjResult && data.DrtIsEqualClearObjResult)
        return std::make_unique<BTWhen>(
            [result = data.DrtIsEqualClearObjResult->Result](const BTDatabase& stage) {
                return DrtIsEqualClearObjResult(stage, result);
            },
            std::move(child));
    return nullptr;
}

std::unique_ptr<BTComposite> Composite(Type type) {
    switch (type) {
        case Type::Sequence: return std::make_unique<BTSequence>();
        case Type::Selector: return std::make_unique<BTSelector>();
        case Type::ParallelSequence: return std::make_unique<BTParallelSequence>();
        case Type::ParallelSelector: return std::make_unique<BTParallelSelector>();
        case Type::WeightRandomSelector: return std::make_unique<BTWeightRandomSelector>();
        default: return nullptr;
    }
}

BTNodePtr Convert(const Msg::BTSkillNodeData& data) {
    if (auto composite = Composite(data.NodeType)) {
        for (const auto& child : data.ChildNodes)
            if (child) composite->AddChild(Convert(*child));
        return composite;
    }
    return data.NodeType >= Type::DecoratorTimer && data.NodeType < Type::ActionLog ? Decorator(data) : Leaf(data);
}

}  // namespace

std::shared_ptr<const Msg::BTSkillData> BTSkillDataMgr::GetBTSkillData(int skillID) {
    static std::unordered_map<int, std::shared_ptr<const Msg::BTSkillData>> smID2SkillData;
    if (const auto known = smID2SkillData.find(skillID); known != smID2SkillData.end()) return known->second;
    auto data = std::make_shared<Msg::BTSkillData>();
    const auto file = VurBaseFramework::FileHelper::LoadBytesFile(std::to_string(skillID) + ".bytes",
                                                                  VurBaseFramework::EBytesFileType::BTSkillData);
    const std::string bytes = file ? std::string(file->begin(), file->end()) : "";
    if (file && data->MergeFrom(bytes)) return smID2SkillData[skillID] = data;
    Logger::LogErrorFormat("no playback of the skill {0} can be read", skillID);
    // Doesn't keep the empty data, so that the next call looks again: an update may have brought the file.
    return data;
}

BTNodePtr BTSkillDataMgr::GetBTSkillRootNode(int skillID) { return SkillData2BTNode(*GetBTSkillData(skillID)); }

BTNodePtr BTSkillDataMgr::SkillData2BTNode(const Msg::BTSkillData& data) {
    return data.RootNodeData ? Convert(*data.RootNodeData) : nullptr;
}

int BTSkillDataMgr::SceneOfBuff(int buffType) {
    constexpr std::pair<int, int> kScenes[]{{StateKind::Virtue, 10}, {StateKind::Crash, 20}};
    const auto* scene = std::ranges::find(kScenes, buffType, &std::pair<int, int>::first);
    return scene == std::end(kScenes) ? 0 : scene->second;
}

}  // namespace VurHotfixRunTime
