/*
 * Adds the component's own object to the wired set on enabling and removes it on disabling.
 * Without a set, both do nothing.
 */
#include "Foundation/Variables/RuntimeSet.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Common {

void SceneObjectRuntimeSetElement::OnEnabled() {
    if (_runtimeSet)
        _runtimeSet->Add(Object());
}
void SceneObjectRuntimeSetElement::OnDisabled() {
    // Removing an object that is no longer in the set changes nothing.
    if (_runtimeSet)
        _runtimeSet->Remove(Object());
}

void Describe(Engine::TypeBuilder<SceneObjectRuntimeSet>& type) { type.Base<Engine::DataObject>(); }
void Describe(Engine::TypeBuilder<SceneObjectRuntimeSetElement>& type) {
    type.Base<Engine::Component>().Field<&SceneObjectRuntimeSetElement::_runtimeSet>();
}
static const Engine::Described<SceneObjectRuntimeSet> set;
static const Engine::Described<SceneObjectRuntimeSetElement> element;

}  // namespace QARVO::Common
