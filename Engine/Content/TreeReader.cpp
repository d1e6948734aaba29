/*
 * Builds scene objects, their components and their children from JSON trees, in two passes. Build
 * applies the entries of one tree and calls itself for templates and children, while AddComponent
 * queues the fields of each component in _unfilled. Finish then fills what was queued, so it has
 * to run after the Build calls it serves and while their JSON is still alive. Wrong entries are
 * reported through _names with the file they came from, and building goes on with the next entry.
 */
#include "Engine/Content/ObjectReader.h"
#include "Engine/Layers.h"
#include "Engine/World.h"

namespace Engine {

namespace {
constexpr int DeepestTree = 64;  // templates that contain each other would never end

/// One size for all axes, or one for each.
Vec3 ReadScale(const Value& value) { return value.IsNumber() ? One * value.As<float>() : value.As<Vec3>(); }
}  // namespace

// Looks up the template that an entry names. An unknown name is reported here and gives null, so
// callers just skip it. A value that is no string takes the same path, with an empty name in the
// message.
const TreeReader::Source* TreeReader::FindTemplate(const JsonDict& tree, std::string_view key,
                                                   const ContentPlace& place) const {
    const std::string* text = tree[key].If<std::string>();
    const auto found = text ? _templates.find(*text) : _templates.end();
    if (found != _templates.end())
        return &found->second;
    std::vector<std::string_view> names;
    for (const auto& [known, source] : _templates)
        names.push_back(known);
    const std::string wrong = text ? *text : "";
    _names.Error(place.file, tree, key, "there is no template \"" + wrong + "\"" + Suggestion(wrong, names));
    return nullptr;
}

void TreeReader::Build(SceneObject& object, const JsonDict& tree, const ContentPlace& place) {
    // Each nested Build counts, for children as well as for copyOf: level 64 still works, level 65
    // throws.
    if (++_depth > DeepestTree)
        throw ContentError("the template \"" + object.Name() + "\" contains itself");
    Transform& transform = object.GetTransform();
    for (const auto& [key, value] : tree) {
        try {
            if (key == "copyOf") {  // first in its object: what follows changes the copy
                // The template's entries are applied to this same object, with the template's file
                // for messages and this object as the new root.
                if (const Source* source = FindTemplate(tree, key, place))
                    Build(object, *source->tree, {source->file, &object, &object});
            } else if (key == "childrenOf") {
                // Only the children of the template are taken, under the current root; a template
                // without children adds nothing.
                if (const Source* source = FindTemplate(tree, key, place))
                    if (const auto children = source->tree->GetList("children"); children)
                        AddChildren(object, *children, {source->file, place.object, place.root});
            } else if (key == "layer") {
                const int layer = LayerIndex(value.As<std::string>());
                if (layer < 0)
                    throw ContentError("there is no layer \"" + value.As<std::string>() + "\"");
                object.SetLayer(layer);
            } else if (key == "tag") {
                object.SetTag(value.As<std::string>());
            } else if (key == "active") {
                object.SetActive(value.As<bool>());
            } else if (key == "position") {
                transform.SetLocalPosition(value.As<Vec3>());
            } else if (key == "rotation") {
                transform.SetLocalEulerAngles(value.As<Vec3>());
            } else if (key == "scale") {
                transform.SetLocalScale(ReadScale(value));
            } else if (key == "components" && value.Dict()) {
                // A value of the wrong kind, such as a list for "components", fails this test and
                // ends in the error for unknown entries below.
                AddComponents(object, *value.Dict(), place);
            } else if (key == "children" && value.List()) {
                AddChildren(object, *value.List(), place);
            } else if (key != "name" && key != "template" && key != "scene") {
                throw ContentError("an object has no such entry" +
                                   Suggestion(key, {"copyOf", "childrenOf", "layer", "tag", "active", "position",
                                                    "rotation", "scale", "components", "children", "name"}));
            }
        } catch (const std::exception& error) {
            // Caught for each entry, so a bad one doesn't keep the later ones from being applied.
            // Within "components" or "children", a throw does end the rest of that entry.
            _names.Error(place.file, tree, key, "\"" + object.Name() + "\", \"" + key + "\": " + error.what());
        }
    }
    --_depth;
}

void TreeReader::AddComponents(SceneObject& object, const JsonDict& components, const ContentPlace& place) {
    for (const auto& [name, fields] : components) {
        const TypeInfo* type = _names.FindType(name);
        if (!type || !type->createObject || type->DerivesFrom(Types::Of<DataObject>())) {
            _names.Error(place.file, components, name,
                         "\"" + object.Name() + "\": there is no component \"" + name + "\"" +
                             Suggestion(name, _names.ShortNamesOf(Types::Of<Component>())));
            continue;
        }
        // A list stands for several components of one type; the position in it is the index by
        // which AddComponent finds its match.
        if (const auto several = fields.List())
            for (int i = 0; i < several->Count(); ++i)
                AddComponent(object, *type, i, (*several)[i], place);
        else
            AddComponent(object, *type, 0, fields, place);
    }
}

void TreeReader::AddComponent(SceneObject& object, const TypeInfo& type, int index, const Value& fields,
                              const ContentPlace& place) {
    Component* component = nullptr;
    // Looks for the component of exactly this type with that index among its like. The index falls
    // only when the type matches: from 1, the first match lowers it to 0, the second is taken and
    // leaves -1, so no later one fits.
    for (const auto& known : object.Components())  // of a copied template
        if (&known->Type() == &type && index-- == 0)
            component = known.get();
    if (!component) {
        component = &object.AddComponent(type);
        _names.BindFields(type, dynamic_cast<void*>(component));
    }

    const auto members = fields.Dict();
    if (!members)
        throw ContentError("the fields of a component are an object, as in {\"radius\": 2}");
    // A type that has a field "enabled" of its own is left to Finish.
    if (const Value* enabled = members->Find("enabled"); enabled && !type.FindField("enabled"))
        component->SetEnabled(enabled->As<bool>());
    // A component set by a template and again by its copy is queued twice, and Finish keeps that
    // order, so the copy's fields come after the template's. Only a raw pointer to the fields is
    // stored.
    _unfilled.push_back({component, members.get(), place});
}

void TreeReader::AddChildren(SceneObject& object, const JsonList& children, const ContentPlace& place) {
    for (const Value& entry : children) {
        const auto tree = entry.Dict();
        if (!tree)
            throw ContentError("a child is an object, as in {\"name\": \"Model\"}");
        const std::string name = tree->GetString("name").value_or(tree->GetString("copyOf").value_or("Object"));
        SceneObject& child = World::Current().CreateObject(name, &object.GetTransform());
        // Set before Build, so that a "layer" entry of the child replaces it. The parent's layer
        // counts as it is at this moment: its own "layer" entry must come before "children" to be
        // passed on.
        child.SetLayer(object.Layer());
        Build(child, *tree, {place.file, &child, place.root});
    }
}

void TreeReader::Finish() {
    ObjectReader reader(_names);
    for (const Unfilled& each : _unfilled)
        reader.Fill(each.component->Type(), dynamic_cast<void*>(each.component), *each.fields, each.place);
    _unfilled.clear();
}

}  // namespace Engine
