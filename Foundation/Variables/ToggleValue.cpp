/*
 * Describes the four toggle types to the engine through one shared template, so that they expose
 * the same two fields.
 */
#include "Foundation/Variables/ToggleValue.h"

#include "Engine/Types.h"

namespace QARVO::Common {

template <class Toggle>
static void DescribeToggle(Engine::TypeBuilder<Toggle>& type) {
    // Both members are inherited, so these pointers have the type of a member of the ToggleValue
    // base, not of Toggle.
    type.Field("On", &Toggle::On).Field("Value", &Toggle::Value);
}
void Describe(Engine::TypeBuilder<ToggleBool>& type) { DescribeToggle(type); }
void Describe(Engine::TypeBuilder<ToggleInt>& type) { DescribeToggle(type); }
void Describe(Engine::TypeBuilder<ToggleFloat>& type) { DescribeToggle(type); }
void Describe(Engine::TypeBuilder<ToggleAnimationCurve>& type) { DescribeToggle(type); }
static const Engine::Described<ToggleBool> toggleBool;
static const Engine::Described<ToggleInt> toggleInt;
static const Engine::Described<ToggleFloat> toggleFloat;
static const Engine::Described<ToggleAnimationCurve> toggleCurve;

}  // namespace QARVO::Common
