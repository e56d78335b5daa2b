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
    // Returns the scene where the player is; between two scenes, where he is going. Invalid: nowhere yet.
    static EProcedureType Present();
    // Returns the procedure's class; null, with an error in the log, if there is none.
    static const std::type_info* GetProcedureByType(EProcedureType type);
    static EProcedureType SrvType2LocalType(Msg::EGameScene scene);
    // Returns the id of the SceneBase row for a kind of procedure; no value if the caller has to choose the scene.
    static std::optional<int> AssignSceneIdByProcedureType(EProcedureType type);

private:
    template <class T>
    friend struct RegisterProcedure;
    static std::map<EProcedureType, const std::type_info*>& Classes();
};

// Registers a procedure's class: static const RegisterProcedure<ProcedureHouse> sHouse{EProcedureType::House};
template <class T>
struct RegisterProcedure {
    RegisterProcedure(std::initializer_list<EProcedureType> types) {
        for (const EProcedureType type : types) ProcedureHelper::Classes()[type] = &typeid(T);
    }
    StartStep step{StartStage::Procedures, [](engine::Node*) { Game::ProcedureMgr().template AddProcedure<T>(); }};
};

}  // namespace VurHotfixRunTime
