#pragma once

#include "Components/Json/Schema/ValidationMarkers.h"

#include <iterator>
#include <string>
#include <vector>

/// Rules that more than one field of a record has to meet, for the schema that describes valid game data.
namespace QARVO::Dunrail::Meta::Data {

using Components::JsonValidator::JsonFieldInfo;
using Components::JsonValidator::JsonPropertyValidationAttribute;
using Components::JsonValidator::JsonSchema;

/// What the id of a reward names depends on the reward's type.
struct RewardIDValidator final : JsonPropertyValidationAttribute {
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;
};

/// A product holds one item of its own kind, a bundle any number of any kind.
struct ProductItemsValidator final : JsonPropertyValidationAttribute {
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;
};

/// The text is one of the constants that a class lists in its `All`.
class EnumSchemaFromAttribute final : public JsonPropertyValidationAttribute {
public:
    template <class Provider>
    static EnumSchemaFromAttribute Of() {
        return EnumSchemaFromAttribute(typeid(Provider), {std::begin(Provider::All), std::end(Provider::All)});
    }
    const std::vector<std::string>& Values() const { return _values; }
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;

private:
    EnumSchemaFromAttribute(const std::type_info& provider, std::vector<std::string> values)
        : _provider(&provider), _values(std::move(values)) {}

    const std::type_info* _provider;
    std::vector<std::string> _values;
};

/// The text is a colour: "#ffcc00".
struct HexColorStringAttribute final : JsonPropertyValidationAttribute {
    void AddConstraint(JsonSchema& objectSchema, const JsonFieldInfo& fieldInfo) const override;
};

}  // namespace QARVO::Dunrail::Meta::Data
