#pragma once

#include "Engine/Content/ContentNames.h"
#include "Engine/Json/Json.h"

#include <map>

namespace Engine {

class Component;
class SceneObject;

/// Where a value stands: for messages, and for paths to other objects of the same tree.
struct ContentPlace {
    std::string file;
    SceneObject* object = nullptr;  // that has the component; none in data objects
    SceneObject* root = nullptr;    // of the template; none in a scene, which has several
};

/// Fills described objects with what content says of them.
///
/// A reference is the name of a data object, an asset or a template; which one is meant follows from the
/// class of the field. Objects of the same tree are named by paths as in a file system: "." is the object
/// itself, "./Model" lies below it, "../Model" beside it, "/Model" below the root of the template, and in a
/// scene "/Runner/Model" below a root object. "^" is the nearest one above that can do what is asked.
class ObjectReader {
public:
    explicit ObjectReader(ContentNames& names) : _names(names) {}

    /// Sets the fields that `fields` names. Mistakes are logged, one line each. What was written for an
    /// object of another class may name more than this one has.
    void Fill(const TypeInfo& type, void* object, const JsonDict& fields, const ContentPlace& place,
              bool isForOtherClass = false);

    /// Data objects that were referred to since the last call.
    std::vector<EngineObject*> TakeReferred() { return std::exchange(_referred, {}); }

private:
    void Read(const ValueType& type, void* field, const Value& value, const ContentPlace& place);
    void ReadNew(const ValueType& type, void* value, const Value& content, const ContentPlace& place);
    void ReadPlain(const ValueType& type, void* field, const Value& value);
    void ReadReference(const ValueType& type, void* field, const Value& value, const ContentPlace& place);
    void ReadCalls(WiredCalls& calls, const Value& value, const ContentPlace& place);
    void ReadCall(WiredCalls& calls, const JsonDict& call, const ContentPlace& place);
    void ReadPointer(const ValueType& type, void* field, const Value& value, const ContentPlace& place);

    EngineObject* Resolve(const std::string& name, const ContentPlace& place,
                          const std::function<bool(EngineObject&)>& accepts);

    ContentNames& _names;
    std::vector<EngineObject*> _referred;
};

/// Builds trees of scene objects, for templates and scenes.
///
/// All objects and components are made first and filled by `Finish`, so that they may refer to each other.
class TreeReader {
public:
    struct Source {
        std::string file;
        std::shared_ptr<JsonDict> tree;
    };
    using Sources = std::map<std::string, Source, std::less<>>;  // of the templates

    TreeReader(ContentNames& names, const Sources& templates) : _names(names), _templates(templates) {}

    void Build(SceneObject& object, const JsonDict& tree, const ContentPlace& place);
    void Finish();

private:
    struct Unfilled {
        Component* component;
        const JsonDict* fields;
        ContentPlace place;
    };
    void AddComponents(SceneObject& object, const JsonDict& components, const ContentPlace& place);
    void AddComponent(SceneObject& object, const TypeInfo& type, int index, const Value& fields,
                      const ContentPlace& place);
    void AddChildren(SceneObject& object, const JsonList& children, const ContentPlace& place);
    const Source* FindTemplate(const JsonDict& tree, std::string_view key, const ContentPlace& place) const;

    ContentNames& _names;
    const Sources& _templates;
    std::vector<Unfilled> _unfilled;
    int _depth = 0;
};

}  // namespace Engine
