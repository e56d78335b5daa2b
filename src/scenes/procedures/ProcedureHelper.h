#pragma once
#include "framework/Game.h"
#include "framework/ProcedureManager.h"
#include "framework/StartStep.h"
#include "world/builders/ProcedureTypes.h"

namespace Msg {
enum class EGameScene : int32_t;
}

namespace VurHotfixRunTime {

class ProcedureHelper {
public:
    // Where the player is; between two scenes, where he is going. Invalid: nowhere yet.
    static EProcedureType Present();
    // The procedure's class, or none: then an error is logged.
    static const std::type_info* GetProcedureByType(EProcedureType type);
    static EProcedureType SrvType2LocalType(Msg::EGameScene scene);
    // The scene of a kind of procedure; none where whoever asks for it names the scene.
    static std::optional<int> AssignSceneIdByProcedureType(EProcedureType type);

private:
    template <class T>
    friend struct RegisterProcedure;
    static std::map<EProcedureType, const std::type_info*>& Classes();
};

// Makes a procedure known: static const RegisterProcedure<ProcedureHouse> sHouse{EProcedureType::House};
template <class T>
struct RegisterProcedure {
    RegisterProcedure(std::initializer_list<EProcedureType> types) {
        for (const EProcedureType type : types) ProcedureHelper::Classes()[type] = &typeid(T);
    }
    StartStep step{StartStage::Procedures, [](engine::Node*) { Game::ProcedureMgr().template AddProcedure<T>(); }};
};

}  // namespace VurHotfixRunTime
