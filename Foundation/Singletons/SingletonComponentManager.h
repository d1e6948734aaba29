#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Singletons/SingletonComponent.h"

#include <vector>

namespace QARVO::Components::Utilities {

/// Knows the singletons that took the place of others, or were set by hand; finds them by type or object.
class SingletonComponentManager final : public Engine::DataObject {
public:
    using Singleton = Engine::Ref<SingletonComponentBase>;

    static SingletonComponentManager& Instance();  // found among the loaded objects, else made
    static bool IsInstantiated() { return static_cast<bool>(_instance); }

    void RegisterSingleton(SingletonComponentBase& singleton);
    void UnregisterSingleton(SingletonComponentBase& singleton);
    void UnregisterAndDestroySingleton(SingletonComponentBase& singleton);

    /// The newest that fits; none when there is none.
    Singleton FindSingleton(const Engine::SceneObject& object);
    bool HasSingleton(const Engine::SceneObject& object) { return static_cast<bool>(FindSingleton(object)); }
    template <class T>
    Engine::Ref<T> FindSingleton() {  // of exactly this class
        return static_cast<T*>(FindExactly(typeid(T)).Get());
    }
    template <class T>
    bool HasSingleton() {
        return static_cast<bool>(FindSingleton<T>());
    }

    int GetSingletonCount() const { return static_cast<int>(Singletons.size()); }
    template <class T>
    int GetSingletonCount() const {  // derived classes count, too
        return static_cast<int>(std::count_if(Singletons.begin(), Singletons.end(),
                                              [](const Singleton& s) { return dynamic_cast<T*>(s.Get()) != nullptr; }));
    }
    bool IsSingletonUniqueByType(const SingletonComponentBase& singleton) const;

    std::vector<Singleton> Singletons;  // in the order of registration

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Singleton FindExactly(const std::type_info& type);
    void RemoveDead();

    static inline Engine::Ref<SingletonComponentManager> _instance;
};

}  // namespace QARVO::Components::Utilities
