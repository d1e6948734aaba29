#pragma once

#include "Engine/PerWorld.h"
#include "Engine/SceneObject.h"

#include <memory>

// Singletons of which the first copy stays, and later ones go silently. Those of Foundation/Singletons are made on
// demand, and there the newcomer wins.

namespace QARVO::Common {

/// For the steps of start-up: never made on demand.
template <class T>
class SingletonComponentAsync : public Engine::Component {
public:
    static Engine::Ref<T> Instance() { return _instance; }  // none before the first was created

protected:
    void OnCreated() override {
        if (_instance) {
            Engine::Destroy(*this);
            return;
        }
        _instance = static_cast<T*>(this);
        Object().SurviveSceneLoads();
    }

private:
    static inline Engine::Ref<T> _instance;
};

/// Lets its object stay when its scene goes. A scene that brings another one loses it again. Nothing uses it yet.
class SingletonInScenes final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    static inline Engine::Ref<SingletonInScenes> _instance;
};

}  // namespace QARVO::Common

namespace QARVO::Singletons {

/// A plain object of the running game, made when it is first asked for. Main thread only.
template <class T>
class Singleton {
public:
    virtual ~Singleton() = default;
    static T& Instance() {
        std::unique_ptr<T>& instance = *_instance;
        if (!instance) {
            instance = std::make_unique<T>();  // kept first: its Initialize may ask for it
            try {
                instance->Initialize();
            } catch (...) {
                instance.reset();  // the next who asks tries again
                throw;
            }
        }
        return *instance;
    }

    virtual void Initialize() = 0;

private:
    static inline Engine::PerWorld<std::unique_ptr<T>> _instance;
};

/// A component of a scene that stays. Never made on demand.
template <class T>
class SingletonComponent : public Common::SingletonComponentAsync<T> {
public:
    virtual void Initialize() = 0;  // only of the one that stays

protected:
    void OnCreated() override {
        Common::SingletonComponentAsync<T>::OnCreated();
        if (this->Handle().IsAlive())
            Initialize();
    }
};

}  // namespace QARVO::Singletons
