#pragma once

namespace VurHotfixRunTime {

// The kinds of procedures: what the game is doing at the top level.
enum class EProcedureType {
    Invalid = 0,
    ChangeScene = 1,
    CheckVersion = 2,
    Login = 3,
    Main = 4,
    House = 5,  // the town
    Pve = 6,
    Pvp = 7,
    Battle = 8,
    Farm = 9,
    PvpReal = 10,
    ExquisiteTower = 11,
    WorldBoss = 12,
    GuildBoss = 13,
    PvpSeachMap = 14,
    Guildwar = 15,
};

// The window that covers a change of scene.
enum class EProgressType { Loading, PVPLoading, Waiting };

// Carries a change of scene from the caller to the procedure that performs it.
struct ProcedureDataCache {
    static inline int ChangeSceneID = 0;  // id of the SceneBase row
    static inline EProcedureType NxProcedure = EProcedureType::Invalid;
    static inline EProgressType ProgressType = EProgressType::Loading;
};

// Events that ask the current procedure to go to another kind of scene, or to load its own again.
namespace ProcedureEvents {
struct TransProcedureArgs {
    EProcedureType NextProcedure;
};
struct RestartCurrentProcedureArgs {};
}  // namespace ProcedureEvents

}  // namespace VurHotfixRunTime
