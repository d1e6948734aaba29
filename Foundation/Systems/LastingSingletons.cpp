/*
 * Keeps the object of the first copy across scene loads and destroys the whole object of a later
 * one, not just the component.
 */
#include "Foundation/Systems/LastingSingletons.h"

#include "Engine/Types.h"

namespace QARVO::Common {

void SingletonInScenes::OnCreated() {
    if (_instance) {
        Engine::Destroy(Object());
        return;
    }
    _instance = this;
    Object().SurviveSceneLoads();
}

static void Describe(Engine::TypeBuilder<SingletonInScenes>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<SingletonInScenes> singleton;

}  // namespace QARVO::Common
