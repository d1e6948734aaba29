/*
 * Counts how deeply reads and writes nest, and does the work that has to wait until the outermost
 * level ends. While a tree is read, references by key are only queued; EndDeserialize fills them
 * from the object store and then runs the callbacks. A write queues the keys that it puts out, and
 * EndSerialize looks them up in the same store. Begin and End must come in pairs, and a context
 * that is reading cannot start to write, nor the other way round.
 */
#include "Components/Json/JsonContext.h"

#include "Components/Json/JsonReflectionParser.h"

namespace QARVO::Components::Json {
namespace {

[[noreturn]] void FailUnimplemented() {
    throw std::logic_error("This JSON converter doesn't implement the operation.");
}

void BeginLevel(int& levels, int levelsOfOtherKind, const char* call, const char* otherKind) {
    if (levelsOfOtherKind != 0)
        throw JsonSerializationException("Call to " + std::string(call) + " while already doing a " + otherKind +
                                         " Batch Job.");
    // Raised before it is compared: the 100th open level still passes, the 101st throws.
    if (++levels > JsonContext::MaximumNestingDepth)
        throw JsonSerializationException("Nesting depth must be less than " +
                                         std::to_string(JsonContext::MaximumNestingDepth));
}

/// True when the outermost level has ended.
bool EndLevel(int& levels, const char* call, const char* kind) {
    // Checked before counting down, since a negative counter would never again report that the
    // outermost level has ended.
    if (levels == 0)
        throw JsonSerializationException("Call to " + std::string(call) + " but not doing a " + kind + " Batch Job.");
    return --levels == 0;
}

}  // namespace

std::shared_ptr<void> JsonCustomSerializer::Deserialize(const JsonDict*, JsonContext&) { FailUnimplemented(); }
std::shared_ptr<JsonDict> JsonCustomSerializer::Serialize(const void*, JsonContext&) { FailUnimplemented(); }
std::shared_ptr<void> JsonCustomSerializer::DeserializeList(const JsonList*, JsonContext&) { FailUnimplemented(); }
std::shared_ptr<JsonList> JsonCustomSerializer::SerializeList(const void*, JsonContext&) { FailUnimplemented(); }

void JsonObjectStore::Set(const Engine::TypeInfo& type, const std::string& key, std::shared_ptr<void> object) {
    // emplace keeps the object that is already there, so a second one with the same class and key
    // throws and changes nothing. Equal keys of different classes do not meet.
    if (!_types[&type].emplace(key, std::move(object)).second)
        throw JsonReferenceException("JsonObjectStore already contains the " + type.name + " with key " + key);
}
const std::shared_ptr<void>& JsonObjectStore::Get(const Engine::TypeInfo& type, const std::string& key) const {
    const auto objects = _types.find(&type);
    if (objects == _types.end())
        throw JsonReferenceException("JsonObjectStore doesn't contain any objects of type " + type.name);
    const auto object = objects->second.find(key);
    if (object == objects->second.end())
        throw JsonReferenceException("JsonObjectStore doesn't contain the " + type.name + " with key " + key);
    return object->second;
}
bool JsonObjectStore::HasObject(const Engine::TypeInfo& type, const std::string& key) const {
    const auto objects = _types.find(&type);
    return objects != _types.end() && objects->second.contains(key);
}

void JsonContext::BeginDeserialize() {
    BeginLevel(_nestedDeserializeCounter, _nestedSerializeCounter, "BeginDeserialize()", "Serialization");
}
void JsonContext::BeginSerialize() {
    BeginLevel(_nestedSerializeCounter, _nestedDeserializeCounter, "BeginSerialize()", "Deserialization");
}
void JsonContext::EndDeserialize() {
    if (!EndLevel(_nestedDeserializeCounter, "EndDeserialize()", "Deserialization"))
        return;
    // Each entry is removed only after it has been resolved. When one throws, it and the older
    // ones are still queued.
    for (; !_toBeResolved.empty(); _toBeResolved.pop_back())
        Resolve(_toBeResolved.back());
    // The list is taken out first, so a callback that starts a new batch on this context cannot
    // change the vector being walked or run a callback twice. By now the references are filled in.
    for (const auto& afterRead : std::exchange(_afterRead, {}))
        afterRead();
}
void JsonContext::EndSerialize() {
    if (!EndLevel(_nestedSerializeCounter, "EndSerialize()", "Serialization"))
        return;
    // Checked at the end because a key may be written before the object that bears it.
    for (; !_toBeValidated.empty(); _toBeValidated.pop_back()) {
        const auto& [field, key] = _toBeValidated.back();
        const Engine::TypeInfo& type = *field->ValueType->record();
        // The option is asked again, as it may have been switched on after keys were queued.
        if (!TolerateBlindReferencesOnSerialize && !ObjectStore.HasObject(type, key))
            throw JsonReferenceException("Json references object " + std::string(type.ShortName()) + " with key " +
                                         key + " which doesn't exist.");
    }
}

void JsonContext::RegisterDeserializeByKeyReference(std::shared_ptr<void> object, const JsonFieldInfo& field,
                                                    Engine::Value json) {
    // Only the address of the field description is kept, so the description must live until the
    // reference is resolved.
    if (!json.IsNone())
        _toBeResolved.push_back({std::move(object), &field, std::move(json)});
}
void JsonContext::RegisterSerializeByKeyReference(const JsonFieldInfo& field, std::string key) {
    if (!TolerateBlindReferencesOnSerialize)
        _toBeValidated.push_back({&field, std::move(key)});
}
void JsonContext::RegisterSerializationCallBack(std::function<void()> afterRead) {
    _afterRead.push_back(std::move(afterRead));
}
void JsonContext::Resolve(const ToResolve& reference) {
    const Engine::FieldInfo& field = *reference.field->Field;
    const std::shared_ptr<void> whole = field.type->make();  // a list with one unknown key changes nothing
    Internal::JsonReflectionParser::ReadReference(*field.type, whole.get(), reference.json, *this);
    // Reached only when each key was found. The move replaces the old value as a whole, so nothing
    // is appended to a list that the constructor filled.
    field.type->move(field.In(reference.object.get()), whole.get());
}

JsonContext JsonContext::Duplicate() const {
    JsonContext copy;
    // The maps are copied but the objects in them are shared; an object added to one store later
    // is not seen by the other. Counters, queues and the options not named here start afresh.
    copy.ObjectStore = ObjectStore;
    copy.CustomSerializers = CustomSerializers;
    copy.TolerateBlindReferencesOnSerialize = TolerateBlindReferencesOnSerialize;
    return copy;
}
std::map<const Engine::TypeInfo*, std::set<std::string>> JsonContext::CollectUnknownReferences() const {
    std::map<const Engine::TypeInfo*, std::set<std::string>> unknown;
    for (auto reference = _toBeResolved.rbegin(); reference != _toBeResolved.rend(); ++reference)
        Internal::JsonReflectionParser::CollectReferenceUnknownKeys(*reference->field->Field->type, reference->json,
                                                                    *this, unknown);
    return unknown;
}
void JsonContext::ResolveKnownReferences() {
    // Goes from the back so that erasing shifts only entries already tried: with three pending,
    // erasing number 1 moves number 2 into its place, and number 0 comes next.
    for (std::size_t i = _toBeResolved.size(); i-- > 0;) {
        try {
            // Only a missing object keeps an entry waiting. Other exceptions, such as a value that
            // cannot be converted, go on to the caller.
            Resolve(_toBeResolved[i]);
        } catch (const JsonReferenceException&) {
            continue;
        }
        _toBeResolved.erase(_toBeResolved.begin() + i);
    }
}

}  // namespace QARVO::Components::Json
