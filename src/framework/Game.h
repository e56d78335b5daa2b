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

// The game stands on the framework and names its classes without ceremony.
namespace VurHotfixRunTime {
using namespace VurHotfixFramework;

class IWindowsManager;
class NetworkManager;
class WindowsManager;

// The game root: every manager, for the whole run. Who uses one includes its header: "framework/events/TimerManager.h".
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

    // A feature's controller: Game::Get<BagController>().Count(id).
    template <class T>
    static T& Get() {
        return ControllerMgr().Get<T>();
    }

    // Sends the player's log in; none where no log server is set up.
    static FtpHelper* LogUpload();

    // Brings the game layer up, step by step (StartStep.h).
    static void Init();
    // The same without its course: cameras, tables and sound stand, no procedure begins.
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
