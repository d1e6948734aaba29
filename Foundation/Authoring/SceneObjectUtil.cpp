/*
 * Finds a component of a given type on an object, or adds one if there is none, and describes
 * SetActiveComponent to the type system.
 */
#include "Foundation/Authoring/SceneObjectUtil.h"

namespace QARVO::Components::Utilities {

Engine::Ref<Engine::Component> SceneObjectUtil::GetOrAddComponent(const Engine::TypeInfo* type,
                                                                  Engine::SceneObject* target,
                                                                  bool willForceHideInInspector) {
    if (!type || !target)
        return {};
    Engine::Ref<Engine::Component> found;
    target->Search(Engine::Scope::Self, [&](Engine::Component& component) {
        // A component of a derived type is accepted too, which keeps the static_cast in the
        // header's template valid.
        if (!component.Type().DerivesFrom(*type))
            return false;
        found = component;
        return true;
    });
    if (found)
        return found;
    Engine::Component& added = target->AddComponent(*type);
    // Only a component added here is hidden; one that was found has already been returned with its
    // flags untouched.
    if (willForceHideInInspector)
        added.SetHideFlags(Engine::HideFlags::HideInInspector);
    return added;
}

namespace Components {
void Describe(Engine::TypeBuilder<SetActiveComponent>& type) {
    type.Base<Engine::Component>().Field<&SetActiveComponent::_isActiveOnAwake>();
}
static const Engine::Described<SetActiveComponent> setActiveComponent;
}  // namespace Components

}  // namespace QARVO::Components::Utilities
