/*
 * Keeps one scene component per singleton class by settling which copy holds the class's slot. A
 * copy comes in through BaseInitialization, when it is created or when Instance finds it in the
 * slot; TakeSlot claims the slot, yields it or takes it over, and SubclassInitialize follows. Make
 * fills an empty slot on demand, from a template if the type names one, else with Construct's
 * result.
 */
#include "Foundation/Singletons/SingletonComponent.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Singletons/SingletonComponentManager.h"
#include "Foundation/Singletons/SingletonLog.h"

#include <strings.h>

namespace QARVO::Components::Utilities {

using Engine::SceneObject;

int SingletonComponentBase::ID() const { return GetTransform().InstanceId(); }

bool SingletonComponentBase::IsSavedInHierarchy() const {
    constexpr int hidden = Engine::HideFlags::HideAndDontSave;
    return (Object().GetHideFlags() & hidden) != hidden;
}

void SingletonComponentBase::SetSavedInHierarchy(bool isSaved) {
    constexpr int hidden = Engine::HideFlags::HideAndDontSave;
    Object().SetHideFlags(isSaved ? Object().GetHideFlags() & ~hidden : hidden);
}

std::string SingletonComponentBase::ToString() const {
    const std::string name(Type().ShortName());
    // This comes first because the longer forms ask the transform and the scene object, which a
    // destroyed copy may no longer have.
    if (_isDestroyed)
        return Engine::Format("[{0} (IsDestroyed={1})]", name, true);
    if (const auto* path = Type().markers.Find<TemplatePathAttribute>())
        return Engine::Format("[{0} (ID={1}, IsSavedInHierarchy={2}, Path={3})]", name, ID(), IsSavedInHierarchy(),
                              path->Path);
    return Engine::Format("[{0} (ID={1}, IsSavedInHierarchy={2})]", name, ID(), IsSavedInHierarchy());
}

void SingletonComponentBase::OnRemoved() {
    _isDestroyed = true;
    // Without this test, Instance would find or make a manager just to remove an entry from it.
    if (SingletonComponentManager::IsInstantiated())
        SingletonComponentManager::Instance().UnregisterSingleton(*this);
}

void SingletonComponentBase::BaseInitialization() {
    // SubclassInitialize may ask for Instance, which leads back here; the flags end that second
    // call at once.
    if (_isInitialized || _isSingletonInitializing)
        return;
    _isSingletonInitializing = true;
    TakeSlot();
    SubclassInitialize();
    _isSingletonInitializing = false;
}

void SingletonComponentBase::TakeSlot() {
    _isInitialized = true;
    Object().SurviveSceneLoads();

    Slot& slot = InstanceSlot();
    if (!slot || slot.Get() == this) {
        slot = this;
        SetSavedInHierarchy(false);
        return;
    }
    SingletonComponentManager& manager = SingletonComponentManager::Instance();
    if (slot->IsSavedInHierarchy() && !IsSavedInHierarchy()) {
        manager.UnregisterAndDestroySingleton(*this);
        return;
    }
    // The old copy leaves the list and is destroyed before the slot is emptied. Emptying matters
    // because Write throws if the slot still holds another copy; the second Write then stores this
    // one and registers it.
    manager.UnregisterAndDestroySingleton(*slot);
    Write(slot, {});
    Write(slot, this);
}

void SingletonComponentBase::Write(Slot& slot, const Slot& value) {
    if (!value) {
        slot = {};
        return;
    }
    // A copy that took the slot while Construct ran comes back here as the same value, so it is
    // neither refused nor registered.
    if (slot && slot == value)
        return;
    if (slot)
        throw Engine::Exception(
            Engine::Format("Attempting to set the {0}.Instance it has already been set.", value->Type().ShortName()));
    slot = value;
    SingletonComponentManager::Instance().RegisterSingleton(*value);
}

void SingletonComponentBase::Make(Slot& slot, const Engine::TypeInfo& type, Slot (*construct)()) {
    if (const auto* marker = type.markers.Find<TemplatePathAttribute>()) {
        if (!InstantiateSceneObjectFromPath(marker->Path)) {
            Log().ErrorFormat("Singleton<{0}>: there is no template at \"{1}\"", type.name, marker->Path);
            return;
        }
        if (!slot) {  // it takes its place when it is created
            Log().ErrorFormat("Singleton<{0}>: the template at \"{1}\" holds no {0}", type.name, marker->Path);
            return;
        }
    } else {
        Write(slot, construct());
        if (!slot) {
            Log().ErrorFormat("Singleton<{0}>.Instance - invoked Construct but didn't return a {0}", type.name);
            return;
        }
    }
    slot->SetSavedInHierarchy(false);
}

SceneObject* SingletonComponentBase::InstantiateSceneObjectFromPath(std::string_view path) {
    constexpr std::string_view ending = ".json";
    std::string_view wanted = path;
    // The ending is matched in any case and only when something precedes it: "UI/Menu.JSON" has 12
    // characters, loses 5 and is looked up as "UI/Menu", while a bare ".json" stays as it is.
    if (path.size() > ending.size() &&
        strncasecmp(path.substr(path.size() - ending.size()).data(), ending.data(), ending.size()) == 0) {
        wanted.remove_suffix(ending.size());
        Log().WarningFormat("\"{0}\" is a file's name: taking \"{1}\"", path, wanted);
    }
    if (const auto original = Engine::LoadResource<SceneObject>(wanted))
        return &Engine::Copy(*original);
    Log().ErrorFormat("\"{0}\" is no path among the resources", wanted);
    return nullptr;
}

}  // namespace QARVO::Components::Utilities
