/*
 * Builds AppCore and then the managers when the component is created, and afterwards drives the
 * managers' Update from its own, passing on the unscaled frame time.
 */
#include "App/AppCoreLoader.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void AppCoreLoader::OnCreated() {
    AppCore::Instance().Initialize(Object());  // first: managers listen to its relay
    Meta::AppManagers::Instance();
}
void AppCoreLoader::OnUpdate() { Meta::AppManagers::Instance().Update(Engine::Time::UnscaledDelta()); }

void Describe(Engine::TypeBuilder<AppCoreLoader>& type) { type.Base<Engine::Component>().CreatedAt(-100); }
static const Engine::Described<AppCoreLoader> appCoreLoader;

}  // namespace QARVO::Dunrail
