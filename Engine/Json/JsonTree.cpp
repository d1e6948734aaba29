/*
 * Reads and changes trees of JSON nodes held by shared pointers. A lookup that finds nothing ends
 * at one lasting none value or at a shared empty node, so reads can be chained without checks
 * between the steps. Changes to members and elements pass through Changed(), which refuses a
 * frozen node. Numbers are converted where that works, while flags and texts must already be of
 * the right kind.
 */
#include "Engine/Json/JsonTree.h"

#include "Engine/Json/Json.h"

namespace Engine {
namespace {

// The dict's operator[] hands out a reference to this for an unknown name, so it must outlive
// every caller.
const Value none;

// Both an absent value and a failed conversion give the default. Only ConversionError is caught;
// another exception goes on to the caller.
template <class T>
T Converted(const Value* value, T defaultValue) {
    if (!value)
        return defaultValue;
    try {
        return value->As<T>();
    } catch (const ConversionError&) {
        return defaultValue;
    }
}
// If<bool>() doesn't convert, so a number 1 gives the default and not true.
bool FlagOr(const Value* value, bool defaultValue) {
    const bool* flag = value ? value->If<bool>() : nullptr;
    return flag ? *flag : defaultValue;
}
// Who goes through `*tree.GetList("x")` holds nothing: what stands for an absent one must outlive the call.
std::shared_ptr<JsonDict> DictOrEmpty(const Value& value) {
    auto dict = value.Dict();
    return dict ? dict : JsonDict::SharedEmpty();
}
std::shared_ptr<JsonList> ListOrEmpty(const Value& value) {
    auto list = value.List();
    return list ? list : JsonList::SharedEmpty();
}
// Called before a container is handed out for writing, so the shared node is unchanged when this
// throws.
[[noreturn]] void FailFrozen() {
    throw std::logic_error("This empty JSON node is shared by all trees. Make a new one to fill it.");
}

}  // namespace

const Value& JsonDict::operator[](std::string_view name) const {
    const Value* member = Find(name);
    return member ? *member : none;
}
std::shared_ptr<JsonDict> JsonDict::GetDict(std::string_view name) const { return DictOrEmpty((*this)[name]); }
std::shared_ptr<JsonList> JsonDict::GetList(std::string_view name) const { return ListOrEmpty((*this)[name]); }
// Asks Dict() and not GetDict(), which would answer with the frozen shared node that nobody can
// fill. A new node is both stored and returned, so what the caller adds to it shows up in this
// tree.
std::shared_ptr<JsonDict> JsonDict::GetOrCreateDict(std::string_view name) {
    auto dict = (*this)[name].Dict();
    if (!dict)
        Add(std::string(name), dict = std::make_shared<JsonDict>());
    return dict;
}
std::shared_ptr<JsonList> JsonDict::GetOrCreateList(std::string_view name) {
    auto list = (*this)[name].List();
    if (!list)
        Add(std::string(name), list = std::make_shared<JsonList>());
    return list;
}
std::int32_t JsonDict::GetInt(std::string_view name, std::int32_t defaultValue) const {
    return Converted(Find(name), defaultValue);
}
std::int64_t JsonDict::GetInt64(std::string_view name, std::int64_t defaultValue) const {
    return Converted(Find(name), defaultValue);
}
float JsonDict::GetFloat(std::string_view name, float defaultValue) const {
    return Converted(Find(name), defaultValue);
}
double JsonDict::GetDouble(std::string_view name, double defaultValue) const {
    return Converted(Find(name), defaultValue);
}
bool JsonDict::GetBool(std::string_view name, bool defaultValue) const { return FlagOr(Find(name), defaultValue); }
std::optional<std::string> JsonDict::GetString(std::string_view name, std::optional<std::string> defaultValue) const {
    const Value* member = Find(name);
    // With the default "x", a null member gives none, while a missing member or the number 5 gives
    // "x".
    if (member && member->IsNone())
        return std::nullopt;
    const auto* text = member ? member->If<std::string>() : nullptr;
    return text ? *text : std::move(defaultValue);
}
// A tree with a value that JSON can't express gives an empty text, but infinity, NaN or too much
// depth still throws from WriteJson().
std::string JsonDict::Serialize() const { return WriteJson(*this).value_or(""); }
const std::shared_ptr<JsonDict>& JsonDict::SharedEmpty() {
    // Built once, on the first call, and frozen before anyone else can see it.
    static const std::shared_ptr<JsonDict> empty = [] {
        auto made = std::make_shared<JsonDict>();
        made->_isFrozen = true;
        return made;
    }();
    return empty;
}
OrderedMap<std::string, Value>& JsonDict::Changed() {
    if (_isFrozen)
        FailFrozen();
    return _members;
}

// Unlike a dict, a list throws for a place it doesn't have. The typed getters below come through
// here too, so their defaults cover only elements of an unfitting kind, not a wrong index.
const Value& JsonList::operator[](int index) const {
    if (index < 0 || index >= Count())
        throw std::out_of_range("The JSON array has no element " + std::to_string(index) + ".");
    return _elements[index];
}
// The bare read of the element is there for its range check. It runs before Changed(), so a wrong
// index is reported as such even on a frozen list.
void JsonList::Set(int index, Value value) {
    (*this)[index];
    Changed()[index] = std::move(value);
}
// Later elements move down by one: after removing index 1 of three, the old index 2 is found at 1.
void JsonList::RemoveAt(int index) {
    (*this)[index];
    Changed().erase(_elements.begin() + index);
}
std::shared_ptr<JsonDict> JsonList::GetDict(int index) const { return DictOrEmpty((*this)[index]); }
std::shared_ptr<JsonList> JsonList::GetList(int index) const { return ListOrEmpty((*this)[index]); }
std::int32_t JsonList::GetInt(int index, std::int32_t defaultValue) const {
    return Converted(&(*this)[index], defaultValue);
}
std::int64_t JsonList::GetInt64(int index, std::int64_t defaultValue) const {
    return Converted(&(*this)[index], defaultValue);
}
float JsonList::GetFloat(int index, float defaultValue) const { return Converted(&(*this)[index], defaultValue); }
double JsonList::GetDouble(int index, double defaultValue) const { return Converted(&(*this)[index], defaultValue); }
bool JsonList::GetBool(int index, bool defaultValue) const { return FlagOr(&(*this)[index], defaultValue); }
std::optional<std::string> JsonList::GetString(int index, std::optional<std::string> defaultValue) const {
    const auto* text = (*this)[index].If<std::string>();
    return text ? *text : std::move(defaultValue);
}
const std::shared_ptr<JsonList>& JsonList::SharedEmpty() {
    static const std::shared_ptr<JsonList> empty = [] {
        auto made = std::make_shared<JsonList>();
        made->_isFrozen = true;
        return made;
    }();
    return empty;
}
std::vector<Value>& JsonList::Changed() {
    if (_isFrozen)
        FailFrozen();
    return _elements;
}

}  // namespace Engine
