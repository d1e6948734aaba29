#pragma once

#include "Engine/Types.h"

#include <filesystem>
#include <functional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

class DataObject;
class JsonDict;
class SceneObject;

/// What is wrong with a value in a content file.
class ContentError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What content calls things: finds objects by name for the fields that refer to them.
class ContentNames {
public:
    void Add(EngineObject& object);  // a data object, or a template's root
    const std::vector<EngineObject*>& Find(std::string_view name) const;
    DataObject* FindData(const TypeInfo& type, std::string_view name) const;

    // For suggestions.
    std::vector<std::string_view> NamesFor(const std::function<bool(EngineObject&)>& accepts) const;
    std::vector<std::string_view> ShortNamesOf(const TypeInfo& base) const;

    /// The class that a content file means: by its short name as long as only one has it.
    const TypeInfo* FindType(std::string_view name) const;

    /// Wires a field of a class once for all its objects: wherever content leaves it out, it refers to
    /// `object`. `type` may be "*" for every class that has such a field and doesn't say that it may be none.
    /// A list refers to all that are wired to it. Throws when there is no such field, or when another object
    /// has taken it. `binding` says so, in `file`.
    void BindField(std::string_view type, std::string_view field, EngineObject& object, const std::string& file,
                   const JsonDict& binding);
    /// Fills the references of a new object that have such a binding, or the one data object that fits them.
    /// Comes before what content says of the object, so that content has the last word, also with "none".
    void BindFields(const TypeInfo& type, void* object);

    /// Logs what is wrong with a member of an object in that file.
    void Error(const std::string& file, const JsonDict& object, std::string_view member, const std::string& message);
    void Error(const std::string& message);  // the same only once: many may be made by one line
    int ErrorCount() const { return static_cast<int>(_errors.size()); }
    void FindLinesIn(std::filesystem::path content) { _content = std::move(content); }

private:
    struct Target {
        std::vector<EngineObject*> objects;  // several for a list
        std::string file;                    // that says so
        std::size_t start;                   // and where
    };
    struct Wiring {
        std::vector<std::pair<const FieldInfo*, std::vector<EngineObject*>>> references;
        std::vector<const FieldInfo*> records;  // with fields of their own
    };
    const Wiring& WiringOf(const TypeInfo& type);
    std::vector<EngineObject*> TargetsOf(const FieldInfo& field) const;
    EngineObject* OnlyObjectFor(const FieldInfo& field) const;

    std::unordered_map<std::string, std::vector<EngineObject*>> _objects;
    std::unordered_map<const FieldInfo*, Target> _boundFields;
    std::unordered_map<std::string, Target> _boundNames;  // of fields of any class
    std::unordered_map<const TypeInfo*, Wiring> _wirings;
    mutable std::unordered_map<std::string, const TypeInfo*> _types;
    std::filesystem::path _content;
    std::set<std::string> _errors;
};

/// Of many names the one that was probably meant; empty when none is near.
std::string NearestName(std::string_view wrong, const std::vector<std::string_view>& names);
/// ` (did you mean "X"?)`, or nothing.
std::string Suggestion(std::string_view wrong, const std::vector<std::string_view>& names);

}  // namespace Engine
