#include "scenes/procedures/ProcedureHelper.h"

#include "protocol/Scene.h"
#include "scenes/procedures/ProcedureBase.h"

namespace VurHotfixRunTime {

std::map<EProcedureType, const std::type_info*>& ProcedureHelper::Classes() {
    static std::map<EProcedureType, const std::type_info*> classes;
    return classes;
}

EProcedureType ProcedureHelper::Present() {
    const auto* procedure = dynamic_cast<ProcedureBase*>(Game::ProcedureMgr().CurrentProcedure());
    const EProcedureType here = procedure ? procedure->ProcedureType() : EProcedureType::Invalid;
    return here == EProcedureType::ChangeScene ? ProcedureDataCache::NxProcedure : here;
}

const std::type_info* ProcedureHelper::GetProcedureByType(EProcedureType type) {
    const auto found = Classes().find(type);
    if (found != Classes().end()) return found->second;
    Logger::LogErrorFormat("无效的流程! type = {0}", type);
    return nullptr;
}

EProcedureType ProcedureHelper::SrvType2LocalType(Msg::EGameScene scene) {
    using enum EProcedureType;
    constexpr std::array types{Main,           House,     Pve,       Pvp,         Farm,    PvpReal,
                               ExquisiteTower, WorldBoss, GuildBoss, PvpSeachMap, Guildwar};
    const auto index = static_cast<size_t>(scene);
    return index < types.size() ? types[index] : Invalid;
}

std::optional<int> ProcedureHelper::AssignSceneIdByProcedureType(EProcedureType type) {
    switch (type) {
        case EProcedureType::House: return 1;
        case EProcedureType::Battle:
        case EProcedureType::Farm: return 3;
        case EProcedureType::Login: return 6;
        case EProcedureType::PvpSeachMap: return 7;
        case EProcedureType::Pvp:
        case EProcedureType::PvpReal:
        case EProcedureType::ExquisiteTower:
        case EProcedureType::WorldBoss:
        case EProcedureType::GuildBoss:
        case EProcedureType::Guildwar: return 5;
        default: return std::nullopt;
    }
}

}  // namespace VurHotfixRunTime
