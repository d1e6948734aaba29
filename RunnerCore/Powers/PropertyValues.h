#pragma once

#include "Engine/Ref.h"

#include <vector>

namespace QARVO::Dunrail {

class PropertyType;
struct PropertyValue;

/// Sums up what powers add to quantities.
class PropertyValues {
public:
    using Owner = std::vector<PropertyValue>;  // the list of a config from which values come

    void AddValue(const Owner& owner, const PropertyValue& value);  // once for each owner and type
    void RemoveAllFromOwner(const Owner& owner);

    float GetPropertySum(const Engine::Ref<PropertyType>& type) const { return GetPropertySumOrDefault(type, 0.0f); }
    float GetPropertySumOrDefault(const Engine::Ref<PropertyType>& type, float otherwise) const;
    bool HasProperty(const Engine::Ref<PropertyType>& type) const;  // here, not in the parent

    const PropertyValues* Parent = nullptr;

private:
    struct ValueEntry {
        int PropertyInstanceId;
        const Owner* OwnerPropertyCollection;
        float Value;
    };
    std::vector<ValueEntry> _entries;
};

}  // namespace QARVO::Dunrail
