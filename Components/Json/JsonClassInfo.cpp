/*
 * Works out how the fields of a type appear in JSON and keeps the result in a process-wide cache
 * under a reader-writer lock. GetJsonTypeReflection looks a type up and, on a miss, has its
 * fields, statics and markers examined and stores the outcome. The other methods use that record
 * to find fields, construct objects and read keys, and each field's record can also limit the
 * length of its text.
 */
#include "Components/Json/JsonClassInfo.h"

#include "Components/Json/JsonLog.h"
#include "Components/Json/JsonText.h"

#include <mutex>
#include <shared_mutex>
#include <unordered_map>

namespace QARVO::Components::Json {
namespace {

/// Entries are never freed: other threads may still read a discarded one.
struct Cache {
    std::shared_mutex mutex;
    std::unordered_map<const Engine::TypeInfo*, std::shared_ptr<const JsonClassInfo>> known;
    std::vector<std::shared_ptr<const JsonClassInfo>> discarded;

    static Cache& The() {
        static Cache cache;
        return cache;
    }
};

JsonFieldInfo Examined(const Engine::FieldInfo& field) {
    using Engine::Kind;
    JsonFieldInfo info;
    info.Field = &field;
    info.ValueType = field.type;
    // Each step goes one container inward, so a list of maps of some class ends at that class.
    while (info.ValueType->kind == Kind::List || info.ValueType->kind == Kind::Map)
        info.ValueType = info.ValueType->element;
    info.SerializedName = JsonClassInfo::GetSerializedName(field);
    // Markers run last, so they see the values filled in above and can replace them, the name
    // included.
    for (const auto& marker : field.markers)
        if (const auto* modifier = dynamic_cast<const JsonFieldInfoModifierAttribute*>(marker.get()))
            modifier->ModifyFieldInfo(info);
    return info;
}

}  // namespace

// With SizeLimit 5, a text of five units passes unchanged; one of six throws when FailOnSizeLimit
// is set, and is otherwise logged and cut to its first five. A negative limit means none, and must
// be ruled out before the cast to an unsigned type.
std::string JsonFieldInfo::ToLimitedString(std::string text) const {
    if (SizeLimit < 0)
        return text;
    const std::size_t length = Engine::CountUnits(text);
    if (length <= static_cast<std::size_t>(SizeLimit))
        return text;
    if (FailOnSizeLimit)
        throw SizeLimitException("JsonField " + SerializedName +
                                 " Failed on Size Limit\nSize: " + std::to_string(length) +
                                 "\nLimit: " + std::to_string(SizeLimit) + "\nFull string: " + text);
    JsonLog::Error("Json - Truncating field value due to limit (" + std::to_string(SizeLimit) + ")\n" + text);
    return FirstUnits(text, SizeLimit);
}

JsonClassInfo::JsonClassInfo(const Engine::TypeInfo& described) : type(&described) {
    const auto isWritten = [](const Engine::FieldInfo& field) {
        return !field.markers.Find<NonSerializedAttribute>() && field.type->kind != Engine::Kind::Event;
    };
    for (const Engine::FieldInfo* field : described.AllFields()) {
        // The context field is kept out of the written fields; Construct fills it instead.
        if (field->type->id == typeid(JsonContext*))
            _jsonContextField = field;
        else if (isWritten(*field))
            CachedSerializedFields.push_back(Examined(*field));
    }
    // The walk goes from the class up to its bases, and each one's statics are put in front of
    // those already there, so the list ends with base statics first and the class's own last.
    for (const Engine::TypeInfo* owner = type; owner; owner = owner->base) {
        std::vector<JsonFieldInfo> own;
        for (const Engine::FieldInfo& field : owner->statics)
            if (isWritten(field))
                own.push_back(Examined(field));
        CachedSerializedStaticFields.insert(CachedSerializedStaticFields.begin(), own.begin(), own.end());
    }
    // Pointers into the vector are taken only now that it is complete, because growth could move
    // its elements. If several fields are marked as key, the last one counts.
    for (const JsonFieldInfo& field : CachedSerializedFields)
        if (field.IsKeyField)
            _keyField = &field;
}

const JsonClassInfo& JsonClassInfo::GetJsonTypeReflection(const Engine::TypeInfo& type) {
    Cache& cache = Cache::The();
    {
        const std::shared_lock lock(cache.mutex);
        if (const auto known = cache.known.find(&type); known != cache.known.end())
            return *known->second;
    }
    // Built outside the lock, so other threads can go on reading. When two threads build the same
    // type at once, `emplace` keeps the first result and both return that one.
    std::shared_ptr<const JsonClassInfo> made(new JsonClassInfo(type));
    const std::scoped_lock lock(cache.mutex);
    return *cache.known.emplace(&type, std::move(made)).first->second;
}
bool JsonClassInfo::IsClassInfoCached(const Engine::TypeInfo& type) {
    const std::shared_lock lock(Cache::The().mutex);
    return Cache::The().known.contains(&type);
}
void JsonClassInfo::DiscardClassInfoCache() {
    Cache& cache = Cache::The();
    const std::scoped_lock lock(cache.mutex);
    for (auto& [type, info] : cache.known)
        cache.discarded.push_back(std::move(info));
    cache.known.clear();
}
std::string JsonClassInfo::GetSerializedName(const Engine::FieldInfo& field) {
    const auto* renamed = field.markers.Find<SerializedAsAttribute>();
    return renamed ? renamed->SerializedAsName : std::string(field.name);
}

std::optional<std::string> JsonClassInfo::KeySerializedName() const {
    return _keyField ? std::optional(_keyField->SerializedName) : std::nullopt;
}
// Expects the field's name in the class, not the one it has in the JSON.
const JsonFieldInfo* JsonClassInfo::GetSerializationFieldInfoOrNull(std::string_view fieldName) const {
    for (const JsonFieldInfo& field : CachedSerializedFields)
        if (field.Field->name == fieldName)
            return &field;
    return nullptr;
}

// Gives null when the type yields no object. The context is stored as a raw pointer, so the object
// may use it only while the context lives.
std::shared_ptr<void> JsonClassInfo::Construct(JsonContext& context) const {
    std::shared_ptr<void> object = type->MakeShared();
    if (object && _jsonContextField)
        *static_cast<JsonContext**>(_jsonContextField->In(object.get())) = &context;
    return object;
}
std::optional<std::string> JsonClassInfo::GetKey(const Engine::TypeInfo& objectType, const void* object) const {
    if (!object)
        return std::nullopt;
    // The key field is located within this record's type, so it can be read only from an object of
    // that type or one derived from it.
    if (!objectType.DerivesFrom(*type))
        throw JsonReflectionException(
            "Object must be descendant of the type associated with the JsonClassInfo instance. (" + type->name + ")");
    if (!_keyField)
        return std::nullopt;
    const Engine::ValueType& keyType = *_keyField->Field->type;
    const void* const key = _keyField->Field->In(object);
    // An enumeration's key is the name of its value, not the number.
    if (keyType.kind == Engine::Kind::Enumeration)
        return Engine::NameOf(*keyType.enumeration, keyType.get(key).As<std::int32_t>());
    return TextOf(keyType, key);
}

}  // namespace QARVO::Components::Json
