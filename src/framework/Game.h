#pragma once
#include "framework/ControllerManager.h"

namespace VurHotfixFramework {
class AudioManager;
class FsmManager;
class ObjectManager;
class ObjectPoolManager;
class ProcedureManager;
class ResourcesManager;
class TimerManager;
}  // namespace VurHotfixFramework

class FtpHelper;

// Lets the game use the framework's classes without naming their namespace.
namespace VurHotfixRunTime {
using namespace VurHotfixFramework;

class IWindowsManager;
class NetworkManager;
class WindowsManager;

// Holds every manager for the whole run. To use one, include its header: "framework/events/EventManager.h".
class Game {
public:
    static ObjectPoolManager& PoolMgr() { return *sPoolMgr; }
    static EventManager& EventMgr() { return *sEventMgr; }
    static NetworkManager& NetworkMgr() { return *sNetworkMgr; }
    static VurHotfixFramework::ResourcesManager& ResourcesMgr() { return *sResourcesMgr; }
    static FsmManager& FsmMgr() { return *sFsmMgr; }
    static ProcedureManager& ProcedureMgr() { return *sProcedureMgr; }
    static ControllerManager& ControllerMgr() { return *sControllerMgr; }
    static WindowsManager& WindowsMgr() { return *sWindowsMgr; }
    static ObjectManager& ObjectMgr() { return *sObjectMgr; }
    static TimerManager& TimerMgr() { return *sTimerMgr; }
    static AudioManager& AudioMgr() { return *sAudioMgr; }

    // Returns a feature's controller: Game::Get<BagController>().Count(id).
    template <class T>
    static T& Get() {
        return ControllerMgr().Get<T>();
    }

    // Returns what uploads the player's log; null where no log server is set up.
    static FtpHelper* LogUpload();

    // Starts the game layer, step by step (StartStep.h).
    static void Init();
    // Starts only the base of the game layer: cameras, tables and sound, but no procedure.
    static void InitBase();
    static void InitGameModule();

private:
    template <class T>
    friend struct WindowsModule;

    static inline ObjectPoolManager* sPoolMgr = nullptr;
    static inline EventManager* sEventMgr = nullptr;
    static inline NetworkManager* sNetworkMgr = nullptr;
    static inline VurHotfixFramework::ResourcesManager* sResourcesMgr = nullptr;
    static inline FsmManager* sFsmMgr = nullptr;
    static inline ProcedureManager* sProcedureMgr = nullptr;
    static inline ControllerManager* sControllerMgr = nullptr;
    static inline WindowsManager* sWindowsMgr = nullptr;
    static inline ObjectManager* sObjectMgr = nullptr;
    static inline TimerManager* sTimerMgr = nullptr;
    static inline AudioManager* sAudioMgr = nullptr;
    static inline IWindowsManager* sWindows = nullptr;
    static inline IWindowsManager* (*sMakeWindows)() = nullptr;
};

}  // namespace VurHotfixRunTime
