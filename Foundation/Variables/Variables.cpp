/*
 * Describes the variables and references to the engine, so that content can wire them and call
 * their operations. Each value type has a description of its EventVariableOf base, which holds the
 * event, the value and SetValue. The concrete variables build on that and add only what is their
 * own.
 */
#include "Foundation/Variables/Variables.h"

#include "Engine/Types.h"

namespace QARVO::Common {

// Without this flag a variable that nothing refers to could be unloaded, and a value written at
// run time would be lost with it.
void EventVariable::OnCreated() { SetHideFlags(Engine::HideFlags::DontUnloadUnusedAsset); }

void Describe(Engine::TypeBuilder<EventVariable>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<EventVariable> base;

// Serves all the value types below; a variable of a new type needs its own Described object for
// this base too.
template <class T>
void Describe(Engine::TypeBuilder<EventVariableOf<T>>& type) {
    type.template Base<EventVariable>()
        .Field("OnChanged", &EventVariableOf<T>::OnChanged)
        .Field("_value", &EventVariableOf<T>::_value)
        .Operation("SetValue", &EventVariableOf<T>::SetValue);
}
static const Engine::Described<EventVariableOf<bool>> boolBase;
static const Engine::Described<EventVariableOf<int>> intBase;
static const Engine::Described<EventVariableOf<float>> floatBase;
static const Engine::Described<EventVariableOf<std::optional<std::string>>> stringBase;
static const Engine::Described<EventVariableOf<Engine::Vec3>> vectorBase;

void Describe(Engine::TypeBuilder<BoolVariable>& type) {
    // Unlike the inherited SetValue, Raise notifies the listeners even when the value stays the
    // same.
    type.Base<EventVariableOf<bool>>().Operation("Raise", &BoolVariable::Raise);
}
void Describe(Engine::TypeBuilder<IntVariable>& type) {
    // Names SetValue again because the base version is not virtual and would bypass Delta. Going
    // from 3 to 10 sets Delta to 7 before the listeners are called; writing 10 again sets it to 0
    // and calls nobody.
    type.Base<EventVariableOf<int>>().Operation("SetValue", &IntVariable::SetValue);
}
void Describe(Engine::TypeBuilder<FloatVariable>& type) { type.Base<EventVariableOf<float>>(); }
void Describe(Engine::TypeBuilder<StringVariable>& type) { type.Base<EventVariableOf<std::optional<std::string>>>(); }
void Describe(Engine::TypeBuilder<Vector3Variable>& type) { type.Base<EventVariableOf<Engine::Vec3>>(); }
static const Engine::Described<BoolVariable> boolVariable;
static const Engine::Described<IntVariable> intVariable;
static const Engine::Described<FloatVariable> floatVariable;
static const Engine::Described<StringVariable> stringVariable;
static const Engine::Described<Vector3Variable> vectorVariable;

template <class Reference>
static void DescribeReference(Engine::TypeBuilder<Reference>& type) {
    // The member SharedVariable goes by the name "Variable" here.
    type.Field("Constant", &Reference::Constant).Field("Variable", &Reference::SharedVariable);
}
void Describe(Engine::TypeBuilder<BoolReference>& type) { DescribeReference(type); }
void Describe(Engine::TypeBuilder<IntReference>& type) { DescribeReference(type); }
void Describe(Engine::TypeBuilder<FloatReference>& type) { DescribeReference(type); }
void Describe(Engine::TypeBuilder<Vector3Reference>& type) { DescribeReference(type); }
static const Engine::Described<BoolReference> boolReference;
static const Engine::Described<IntReference> intReference;
static const Engine::Described<FloatReference> floatReference;
static const Engine::Described<Vector3Reference> vectorReference;

}  // namespace QARVO::Common
