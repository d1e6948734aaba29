#pragma once

#include "Components/Json/JsonReflectionParser.h"

namespace QARVO::Components::Json {

/// Text to typed objects and back: what the rest of the game calls.
///
/// Described classes come as `shared_ptr`, none when the text cannot be read; other types as they are.
/// Any thread may call, each with a context of its own.
class JsonApi {
public:
    template <class T>
    static Held<T> Deserialize(std::string_view json, JsonContext* context = nullptr) {
        const Engine::Value tree = Internal::JsonParser::DeserializeDom(json, context);
        return tree.IsNone() ? Held<T>() : ReflectionDeserializeDom<T>(tree, context);
    }
    /// Always an object, also for a text that cannot be read, unless the class is abstract.
    static std::shared_ptr<void> Deserialize(std::string_view json, const Engine::TypeInfo& type,
                                             JsonContext* context = nullptr);
    template <class T>
    static std::optional<std::string> Serialize(const T& object, JsonContext* context = nullptr) {
        return SerializeDom(ReflectionSerializeDom(object, context), context);
    }
    static std::optional<std::string> Serialize(const void* object, const Engine::TypeInfo& type,
                                                JsonContext* context = nullptr);

    static Engine::Value DeserializeDom(std::string_view json) { return Internal::JsonParser::DeserializeDom(json); }
    static std::optional<std::string> SerializeDom(const Engine::Value& json, JsonContext* context = nullptr);

    template <class T>
    static Held<T> ReflectionDeserializeDom(const Engine::Value& json, JsonContext* context = nullptr) {
        return Internal::JsonReflectionParser::Deserialize<T>(json, context);
    }
    template <class T>
    static Engine::Value ReflectionSerializeDom(const T& object, JsonContext* context = nullptr) {
        return Internal::JsonReflectionParser::Serialize(object, context);
    }
    static std::shared_ptr<void> ReflectionDeserializeDomAsType(const Engine::TypeInfo& type, const JsonDict& json,
                                                                JsonContext& context) {
        return Internal::JsonReflectionParser::ReflectionDeserialize(type, json, context);
    }
    static std::shared_ptr<JsonDict> ReflectionSerializeDomAsType(const Engine::TypeInfo& type, const void* object,
                                                                  JsonContext& context) {
        return Internal::JsonReflectionParser::ReflectionSerialize(type, object, context);
    }

    // Of the calling thread's last read.
    static bool LastDecodeSuccessful() { return Internal::JsonParser::LastDecodeSuccessful(); }
    static int GetLastErrorIndex() { return Internal::JsonParser::GetLastErrorIndex(); }
    static std::string GetLastErrorSnippet() { return Internal::JsonParser::GetLastErrorSnippet(); }

    static int BuilderCapacity() { return Internal::JsonParser::BuilderCapacity; }
    static void SetBuilderCapacity(int characters) { Internal::JsonParser::BuilderCapacity = characters; }
    static void PrepareReflectionForSerialization(std::span<const Engine::TypeInfo* const> types) {
        Internal::JsonReflectionParser::PrepareReflectionForSerialization(types);
    }
};

/// Keeps one object in several files: fields marked with a file name have one of their own.
class JsonFileSerializer {
public:
    using GetFileTextDelegate = std::function<std::optional<std::string>(const std::string& filename)>;
    using WriteFileTextDelegate = std::function<void(const std::string& filename, const std::string& text)>;

    JsonFileSerializer(GetFileTextDelegate getFileText, WriteFileTextDelegate writeFileText)
        : _getFileText(std::move(getFileText)), _writeFileText(std::move(writeFileText)) {}

    void SerializeToMultipleFiles(const Engine::TypeInfo& type, const void* object, const std::string& filename,
                                  JsonContext* context = nullptr) const;
    std::shared_ptr<void> DeserializeFromMultipleFiles(const Engine::TypeInfo& type, const std::string& filename,
                                                       JsonContext* context = nullptr) const;

private:
    void SerializeToFile(const Engine::TypeInfo& type, const void* object, const std::string& filename,
                         JsonContext& context) const;
    std::shared_ptr<void> DeserializeFromFile(const Engine::TypeInfo& type, const std::string& filename,
                                              JsonContext& context) const;

    GetFileTextDelegate _getFileText;
    WriteFileTextDelegate _writeFileText;
};

}  // namespace QARVO::Components::Json
