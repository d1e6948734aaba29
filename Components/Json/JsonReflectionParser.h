#pragma once

#include "Components/Json/JsonContext.h"

namespace QARVO::Components::Json {

/// Told when a read has ended and all references of its batch are in place.
struct ISerializationCallback {
    virtual ~ISerializationCallback() = default;
    virtual void OnAfterDeserialize() = 0;
};

/// Described classes are held by pointer, all other types as they are.
template <class T>
using Held = std::conditional_t<Engine::Detail::Shape<T>::kind == Engine::Kind::Record, std::shared_ptr<T>, T>;

namespace Internal {

/// Turns trees into typed objects and back, guided by the description of their classes alone.
class JsonReflectionParser {
public:
    /// Reads a tree as one batch. Where a context is optional, a new one serves.
    template <class T>
    static Held<T> Deserialize(const Engine::Value& json, JsonContext* context = nullptr) {
        Held<T> value{};
        Deserialize(Engine::ValueTypeOf<Held<T>>(), &value, json, context);
        return value;
    }
    static void Deserialize(const Engine::ValueType& type, void* value, const Engine::Value& json,
                            JsonContext* context = nullptr);
    template <class T>
    static Engine::Value Serialize(const T& value, JsonContext* context = nullptr) {
        if constexpr (Engine::Detail::Shape<T>::kind == Engine::Kind::Record) {
            const T* const object = &value;  // by its real class
            return Serialize(Engine::ValueTypeOf<const T*>(), &object, context);
        } else {
            return Serialize(Engine::ValueTypeOf<T>(), &value, context);
        }
    }
    static Engine::Value Serialize(const Engine::ValueType& type, const void* value, JsonContext* context = nullptr);

    // One object, without a batch of its own.
    static std::shared_ptr<void> ReflectionDeserialize(const Engine::TypeInfo& type, const JsonDict& json,
                                                       JsonContext& context);
    static void ReflectionDeserializeOnto(const JsonObject& object, const JsonDict& json, JsonContext& context);
    template <class T>
    static void DeserializeOnto(T& object, const JsonDict& json, JsonContext& context) {
        ReflectionDeserializeOnto({&Engine::Types::Of<T>(), {std::shared_ptr<void>(), &object}}, json, context);
    }
    static void DeserializeFieldOnto(const JsonFieldInfo& field, const std::shared_ptr<void>& object,
                                     const JsonDict& json, JsonContext& context);
    /// None for no object.
    static std::shared_ptr<JsonDict> ReflectionSerialize(const Engine::TypeInfo& type, const void* object,
                                                         JsonContext& context);

    /// Examines classes ahead of a large read.
    static void PrepareReflectionForSerialization(std::span<const Engine::TypeInfo* const> types);

    // Fields that hold only the key of another object.
    static void ReadReference(const Engine::ValueType& type, void* field, const Engine::Value& json,
                              const JsonContext& context);
    static void CollectReferenceUnknownKeys(const Engine::ValueType& type, const Engine::Value& json,
                                            const JsonContext& context,
                                            std::map<const Engine::TypeInfo*, std::set<std::string>>& output);
};

}  // namespace Internal
}  // namespace QARVO::Components::Json
