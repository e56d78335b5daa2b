#pragma once

namespace VurBaseFramework {

// class UpdaterManager : public Singleton<UpdaterManager>: one instance, made when it is first asked for.
template <class T>
class Singleton {
public:
    static T& Instance() {
        static T instance;
        return instance;
    }
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
};

}  // namespace VurBaseFramework
