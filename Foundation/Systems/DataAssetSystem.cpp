/*
 * Registers systems by their exact type, with one current registry for each world. A registry that
 * is created makes itself the current one and fills its dictionary from the list set in content.
 * Whoever asks earlier gets an empty registry, whose lookups give an empty reference.
 */
#include "Foundation/Systems/DataAssetSystem.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Common {

static Engine::PerWorld<Engine::Ref<SystemProvider>> instance;
static Engine::PerWorld<std::unique_ptr<SystemProvider>> nobody;  // belongs to no scene object

void DataAssetSystem::OnCreated() { SetHideFlags(Engine::HideFlags::DontUnloadUnusedAsset); }

SystemProvider& SystemProvider::Instance() {
    if (!*instance) {
        *nobody = std::make_unique<SystemProvider>();
        *instance = nobody->get();
    }
    return **instance;
}

void SystemProvider::OnCreated() {
    *instance = this;
    // The dictionary is built anew from the list. When two entries have the same exact type, the
    // later one replaces the earlier.
    _systemDictionary.clear();
    for (const auto& system : _systems) {
        if (system)
            _systemDictionary.insert_or_assign(system->Type().id, system);
        else
            Engine::EngineLog().Write(Engine::LogType::Error, {}, "The list of systems has an empty entry.", this);
    }
}

void Describe(Engine::TypeBuilder<DataAssetSystem>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<DataAssetSystem> system;

void Describe(Engine::TypeBuilder<SystemProvider>& type) {
    type.Base<Engine::Component>().Field<&SystemProvider::_systems>().CreatedAt(
        -90);  // others ask it when they are created
}
static const Engine::Described<SystemProvider> provider;

}  // namespace QARVO::Common
