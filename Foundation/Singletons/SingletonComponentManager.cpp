/*
 * Holds the list of registered singletons and answers queries by object or type.
 * SingletonComponentBase adds to it through Write and takes entries out when a copy is removed or
 * replaced. Entries are references that can go dead, so registering and the two searches first
 * sweep the list with RemoveDead.
 */
#include "Foundation/Singletons/SingletonComponentManager.h"

#include "Engine/World.h"
#include "Foundation/Singletons/SingletonLog.h"

namespace QARVO::Components::Utilities {

SingletonComponentManager& SingletonComponentManager::Instance() {
    Engine::World& world = Engine::World::Current();
    if (!_instance)
        _instance = world.FindData<SingletonComponentManager>();
    if (!_instance)
        _instance = world.CreateData<SingletonComponentManager>("SingletonComponentManager");
    return *_instance;
}

void SingletonComponentManager::OnEnabled() { Instance().RemoveDead(); }
void SingletonComponentManager::OnDisabled() { RemoveDead(); }

void SingletonComponentManager::RegisterSingleton(SingletonComponentBase& singleton) {
    RemoveDead();
    Singletons.push_back(singleton);
}

void SingletonComponentManager::UnregisterSingleton(SingletonComponentBase& singleton) {
    // Takes out the first match only: [A, B, A] without A becomes [B, A]. A copy that is not
    // listed is ignored, so a second call from OnRemoved does no harm.
    const auto found = std::find(Singletons.begin(), Singletons.end(), Singleton(singleton));
    if (found != Singletons.end())
        Singletons.erase(found);
}

void SingletonComponentManager::UnregisterAndDestroySingleton(SingletonComponentBase& singleton) {
    UnregisterSingleton(singleton);
    // Set here so that IsDestroyed is true even before OnRemoved runs. Destroy then takes the
    // whole scene object, not just this component.
    singleton._isDestroyed = true;
    Engine::Destroy(singleton.Object());
    if (std::find(Singletons.begin(), Singletons.end(), Singleton(singleton)) != Singletons.end())
        Log().WarningFormat("\tUnregisterAndDestroySingleton() Destroyed, yet now isFound={0}. Why?", true);
}

SingletonComponentManager::Singleton SingletonComponentManager::FindSingleton(const Engine::SceneObject& object) {
    RemoveDead();
    // Searching from the back yields the latest registration; the sweep before it lets the test
    // dereference each entry.
    const auto found = std::find_if(Singletons.rbegin(), Singletons.rend(),
                                    [&](const Singleton& s) { return &s->Object() == &object; });
    return found == Singletons.rend() ? Singleton() : *found;
}

SingletonComponentManager::Singleton SingletonComponentManager::FindExactly(const std::type_info& type) {
    RemoveDead();
    const auto found =
        std::find_if(Singletons.rbegin(), Singletons.rend(), [&](const Singleton& s) { return s->Type().id == type; });
    return found == Singletons.rend() ? Singleton() : *found;
}

bool SingletonComponentManager::IsSingletonUniqueByType(const SingletonComponentBase& singleton) const {
    // This method is const and cannot sweep, so it skips dead entries itself. Types must be
    // identical; a derived class does not count.
    return std::none_of(Singletons.begin(), Singletons.end(), [&](const Singleton& other) {
        return other && other.Get() != &singleton && &other->Type() == &singleton.Type();
    });
}

void SingletonComponentManager::RemoveDead() {
    // Going backwards, an erase moves only entries already checked: with three entries and a dead
    // one at 1, the entry from 2 slides to 1 and the loop goes on with 0. An empty list ends the
    // loop at its first test.
    for (std::size_t i = Singletons.size(); i-- > 0;) {
        if (Singletons[i])
            continue;
        Singletons.erase(Singletons.begin() + i);
        Log().WarningFormat("Singletons.Remove at {0} because its null", i);
    }
}

static void Describe(Engine::TypeBuilder<SingletonComponentManager>& type) {
    type.Base<Engine::DataObject>().Field<&SingletonComponentManager::Singletons>();
}
static const Engine::Described<SingletonComponentManager> manager;

}  // namespace QARVO::Components::Utilities
