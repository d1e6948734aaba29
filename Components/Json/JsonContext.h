#pragma once

#include "Components/Json/JsonClassInfo.h"

#include <deque>
#include <map>
#include <set>
#include <typeindex>

namespace QARVO::Components::Json {

class JsonReferenceException : public Engine::Exception {
public:
    using Exception::Exception;
};

/// Objects by their exact class and key. Whoever refers to one by key finds it here.
class JsonObjectStore {
public:
    void Set(const Engine::TypeInfo& type, const std::string& key, std::shared_ptr<void> object);
    const std::shared_ptr<void>& Get(const Engine::TypeInfo& type, const std::string& key) const;
    bool HasObject(const Engine::TypeInfo& type, const std::string& key) const;
    template <class T>
    void Set(const std::string& key, std::shared_ptr<T> object) {
        Set(Engine::Types::Of<T>(), key, std::move(object));
    }
    template <class T>
    std::shared_ptr<T> Get(const std::string& key) const {
        return std::static_pointer_cast<T>(Get(Engine::Types::Of<T>(), key));
    }

private:
    std::unordered_map<const Engine::TypeInfo*, std::unordered_map<std::string, std::shared_ptr<void>>> _types;
};

/// Takes over a type whose JSON form differs from its fields. Overrides the pair of operations that it needs.
///
/// What it reads is a new value of the type that it is registered for, or none.
class JsonCustomSerializer {
public:
    virtual ~JsonCustomSerializer() = default;
    virtual std::shared_ptr<void> Deserialize(const JsonDict* json, JsonContext& context);
    virtual std::shared_ptr<JsonDict> Serialize(const void* object, JsonContext& context);
    virtual std::shared_ptr<void> DeserializeList(const JsonList* json, JsonContext& context);
    virtual std::shared_ptr<JsonList> SerializeList(const void* object, JsonContext& context);
};

class JsonCustomSerializerCollection {
public:
    int CustomSerializerCount() const { return static_cast<int>(_customSerializers.size()); }
    bool HasSerializer(std::type_index type) const { return _customSerializers.contains(type); }
    void AddSerializer(std::type_index type, std::shared_ptr<JsonCustomSerializer> serializer) {
        _customSerializers[type] = std::move(serializer);
    }
    template <class T>
    void AddSerializer(std::shared_ptr<JsonCustomSerializer> serializer) {
        AddSerializer(typeid(T), std::move(serializer));
    }
    JsonCustomSerializer& Of(std::type_index type) const { return *_customSerializers.at(type); }

private:
    std::unordered_map<std::type_index, std::shared_ptr<JsonCustomSerializer>> _customSerializers;
};

/// Options and working state of one read or one write.
///
/// However deeply the mapper recurses, everything between the outermost begin and end is one batch. When a
/// read ends, fields that hold keys are given their objects; when a write ends, each written key must have an
/// object. After an error the context stays as it was and is thrown away.
class JsonContext {
public:
    static constexpr int MaximumNestingDepth = 100;

    JsonObjectStore ObjectStore;
    std::optional<JsonCustomSerializerCollection> CustomSerializers;
    bool TolerateBlindReferencesOnSerialize = false;
    bool RemoveWhitespace = true;
    bool IncludeStatics = false;
    bool OmitExcerpts = false;  // for secrets: no error and no log line quotes the text
    std::function<bool(const JsonFieldInfo&)> ShouldFilterField;

    struct SubtreeFileReference {
        std::string Filename;
        std::shared_ptr<void> SubObject;
        const JsonFieldInfo* Field;
    };
    std::optional<std::deque<SubtreeFileReference>> JsonFileReferences;

    void BeginDeserialize();
    void EndDeserialize();
    void BeginSerialize();
    void EndSerialize();

    void RegisterDeserializeByKeyReference(std::shared_ptr<void> object, const JsonFieldInfo& field,
                                           Engine::Value json);
    void RegisterSerializeByKeyReference(const JsonFieldInfo& field, std::string key);
    void RegisterSerializationCallBack(std::function<void()> afterRead);

    JsonContext Duplicate() const;
    /// Keys that pending fields refer to and nobody has, by class.
    std::map<const Engine::TypeInfo*, std::set<std::string>> CollectUnknownReferences() const;
    /// Fills the pending fields whose objects are known by now; the others go on waiting.
    void ResolveKnownReferences();

private:
    struct ToResolve {
        std::shared_ptr<void> object;
        const JsonFieldInfo* field;
        Engine::Value json;
    };
    struct ToValidate {
        const JsonFieldInfo* field;
        std::string key;
    };
    void Resolve(const ToResolve& reference);

    int _nestedDeserializeCounter = 0;
    int _nestedSerializeCounter = 0;
    std::vector<ToResolve> _toBeResolved;  // the newest last
    std::vector<ToValidate> _toBeValidated;
    std::vector<std::function<void()>> _afterRead;
};

}  // namespace QARVO::Components::Json
