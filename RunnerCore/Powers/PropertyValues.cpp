/*
 * Keeps the values that powers add to property types and sums them with those of a parent. An
 * entry is known by its type's id and the address of the list it came from, so removal needs that
 * very list, not an equal copy.
 */
#include "RunnerCore/Powers/PropertyValues.h"

#include "Engine/Platform/Log.h"
#include "RunnerCore/Powers/PowerConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

void PropertyValues::AddValue(const Owner& owner, const PropertyValue& value) {
    const int id = value.PropertyType->InstanceId();
    // If one list names a type twice, with 1 and then 2, the 1 stays and the 2 is only logged.
    if (std::any_of(_entries.begin(), _entries.end(), [&](const ValueEntry& entry) {
            return entry.OwnerPropertyCollection == &owner && entry.PropertyInstanceId == id;
        }))
        Engine::LogError("Value " + value.PropertyType->Name() + " already exists");
    else
        _entries.push_back({id, &owner, value.Value});
}
void PropertyValues::RemoveAllFromOwner(const Owner& owner) {
    std::erase_if(_entries, [&](const ValueEntry& entry) { return entry.OwnerPropertyCollection == &owner; });
}

bool PropertyValues::HasProperty(const Engine::Ref<PropertyType>& type) const {
    return std::any_of(_entries.begin(), _entries.end(),
                       [&](const ValueEntry& entry) { return entry.PropertyInstanceId == type.Handle().Id(); });
}
float PropertyValues::GetPropertySumOrDefault(const Engine::Ref<PropertyType>& type, float otherwise) const {
    const bool isInParent = type && Parent && Parent->HasProperty(type);
    // The default is for a type that nobody set. An entry of 0 counts as set and gives 0.
    if (!type || !(isInParent || HasProperty(type)))
        return otherwise;
    float sum = isInParent ? Parent->GetPropertySum(type) : 0.0f;
    for (const ValueEntry& entry : _entries)
        if (entry.PropertyInstanceId == type->InstanceId())
            sum += entry.Value;
    return sum;
}

}  // namespace QARVO::Dunrail
