#pragma once

#include "Components/Graph/SerializedField.h"
#include "Components/Json/JsonContext.h"
#include "Components/VisualStateMachine/RuntimeReference.h"

namespace QARVO::Components::VisualStateMachine::Schematic {

/// A class as {"assembly", "name", "subTypes"}: a list of floats is "List" with the sub-type "float".
class TypeSerializer final : public Json::JsonCustomSerializer {
public:
    std::shared_ptr<void> Deserialize(const Json::JsonDict* json, Json::JsonContext& context) override;
    std::shared_ptr<Json::JsonDict> Serialize(const void* type, Json::JsonContext& context) override;

    static const Engine::TypeInfo* Read(const Json::JsonDict& json);  // throws when there is no such type
    static std::shared_ptr<Json::JsonDict> Write(const Engine::TypeInfo& type);
};

/// Stored values of fields. Those of engine objects are ids into the references that it was made with.
class SerializedFieldSerializer final : public Json::JsonCustomSerializer {
public:
    explicit SerializedFieldSerializer(RuntimeReferenceCollection references) : _references(std::move(references)) {}
    std::shared_ptr<void> Deserialize(const Json::JsonDict* json, Json::JsonContext& context) override;
    std::shared_ptr<Json::JsonDict> Serialize(const void* field, Json::JsonContext& context) override;
    std::shared_ptr<void> DeserializeList(const Json::JsonList* json, Json::JsonContext& context) override;
    std::shared_ptr<Json::JsonList> SerializeList(const void* fields, Json::JsonContext& context) override;

private:
    RuntimeReferenceCollection _references;
};

/// A value of a type that is known only now: read from JSON, and written to it.
std::shared_ptr<void> ReadValueOf(const Engine::TypeInfo& type, const Engine::Value& json, Json::JsonContext& context);
Engine::Value WriteValueOf(const Engine::TypeInfo& type, const void* value, Json::JsonContext& context);

}  // namespace QARVO::Components::VisualStateMachine::Schematic
