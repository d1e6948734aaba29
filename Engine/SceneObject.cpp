#include "Engine/SceneObject.h"

#include "Engine/Types.h"
#include "Engine/World.h"

#include <stdexcept>
#include <unordered_map>

namespace Engine {

SceneObject::SceneObject(std::string name) : _name(std::move(name)), _transform(*this) {}
SceneObject::~SceneObject() = default;

void SceneObject::SetTreeLayer(int layer) {
    SetLayer(layer);
    for (int i = 0; i < _transform.ChildCount(); ++i)
        _transform.Child(i).Object().SetTreeLayer(layer);
}

void SceneObject::SetActive(bool active) {
    if (_active == active)
        return;
    _active = active;
    World::Current().SettleTree(*this);
}

void SceneObject::SurviveSceneLoads() {
    World& world = World::Current();
    SceneObject& root = _transform.Root().Object();
    if (!root._scene || root._scene == world._lastingScene)
        return;
    world.Detach(root._transform);
    world.AddRoot(root, *world._lastingScene);
}

static Component& Make(const TypeInfo& type) {
    auto* component = type.createObject ? dynamic_cast<Component*>(type.createObject()) : nullptr;
    if (!component)
        throw std::runtime_error(type.name + " is no described component");
    return *component;
}

Component& SceneObject::AddComponent(const std::type_info& type) {
    return AddComponent(Types::Of(type));
}
Component& SceneObject::AddComponent(const TypeInfo& info) {
    Component& component = Make(info);
    component._object = this;
    component._type = &info;
    _components.emplace_back(&component);
    World::Current().Settle(component);
    return component;
}

// Look-ups

bool SceneObject::SearchSelf(const std::function<bool(Component&)>& accept) const {
    for (std::size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->Handle().IsAlive() && accept(*_components[i]))
            return true;
    return false;
}
bool SceneObject::SearchTree(bool onlyActive, const std::function<bool(Component&)>& accept) const {
    if (onlyActive && !_activeInTree)
        return false;
    if (SearchSelf(accept))
        return true;
    for (int i = 0; i < _transform.ChildCount(); ++i)
        if (_transform.Child(i).Object().SearchTree(onlyActive, accept))
            return true;
    return false;
}
bool SceneObject::Search(Scope scope, const std::function<bool(Component&)>& accept) const {
    switch (scope) {
        case Scope::Self:
            return SearchSelf(accept);
        case Scope::ActiveTree:
            return SearchTree(true, accept);
        case Scope::WholeTree:
            return SearchTree(false, accept);
        case Scope::SelfAndParents:
            if (SearchSelf(accept))
                return true;
            [[fallthrough]];
        case Scope::Parents:
            break;
    }
    for (const Transform* above = _transform.Parent(); above; above = above->Parent())
        if (above->Object().SearchSelf(accept))
            return true;
    return false;
}
bool SearchScenes(const std::function<bool(Component&)>& accept) {
    for (const auto& scene : World::Current().Scenes())
        for (std::size_t i = 0; i < scene->Roots().size(); ++i)
            if (scene->Roots()[i]->Object().Search(Scope::ActiveTree, accept))
                return true;
    return false;
}

void Broadcast(SceneObject& object, std::string_view operation, const Value& argument) {
    object.Search(Scope::WholeTree, [&](Component& component) {
        if (const OperationInfo* info = component.Type().FindOperation(operation)) {
            try {
                info->call(dynamic_cast<void*>(&component), *info, argument);
            } catch (...) {
                LogFailure((component.Type().name + "::" + std::string(operation)).c_str());
            }
        }
        return false;
    });
}

// Copies

namespace {
class Copies final : public CopyMap {
public:
    void Add(const EngineObject& original, EngineObject& copy) { _copies[original.InstanceId()] = &copy; }
    EngineObject* CopyOf(ObjectHandle original) const override {
        const auto found = _copies.find(original.Id());
        return found == _copies.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<std::int32_t, EngineObject*> _copies;
};
}  // namespace

SceneObject& World::Copy(const SceneObject& original, Transform* parent) {
    return Copy(original, parent ? original._transform.LocalPosition() : original._transform.Position(),
                parent ? original._transform.LocalRotation() : original._transform.Rotation(), parent);
}

SceneObject& World::Copy(const SceneObject& original, Vec3 position, Quat rotation, Transform* parent) {
    Copies copies;
    std::vector<std::pair<const Component*, Component*>> components;
    const auto build = [&](auto& self, const SceneObject& from, Transform* under) -> SceneObject& {
        SceneObject& to = NewObject(from._name);
        to._active = from._active;
        to._tag = from._tag;
        to._layer = from._layer;
        to.SetHideFlags(from.GetHideFlags());
        to._transform._localPosition = from._transform._localPosition;
        to._transform._localRotation = from._transform._localRotation;
        to._transform._localScale = from._transform._localScale;
        to._transform._parent = under;
        if (under)
            under->_children.push_back(&to._transform);
        copies.Add(from, to);
        copies.Add(from._transform, to._transform);
        for (const auto& component : from._components) {
            Component& copy = Make(*component->_type);
            copy._object = &to;
            copy._type = component->_type;
            copy._enabled = component->_enabled;
            to._components.emplace_back(&copy);
            copies.Add(*component, copy);
            components.emplace_back(component.get(), &copy);
        }
        for (const Transform* child : from._transform._children)
            self(self, child->Object(), &to._transform);
        return to;
    };
    SceneObject& root = build(build, original, parent);
    root._name += "(Clone)";
    root._transform._localPosition = position;
    root._transform._localRotation = rotation;
    if (!parent)
        AddRoot(root, *_activeScene);
    for (const auto& [from, to] : components)
        CopyRecord(*from->_type, dynamic_cast<void*>(to), dynamic_cast<const void*>(from), copies);
    SettleTree(root);
    return root;
}

SceneObject& CreateObject(std::string name) { return World::Current().CreateObject(std::move(name)); }
SceneObject& Copy(const SceneObject& original, Transform* parent) {
    return World::Current().Copy(original, parent);
}
SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation, Transform* parent) {
    return World::Current().Copy(original, position, rotation, parent);
}

/// The component of the copy that stands where the original stands among those of its object.
static Component& SameIn(SceneObject& copy, const Component& original) {
    const auto& components = original.Object().Components();
    std::size_t index = 0;
    while (components[index].get() != &original)
        ++index;
    return *copy.Components().at(index);
}
Component& CopyOf(const Component& original, Transform* parent) {
    return SameIn(Copy(original.Object(), parent), original);
}
Component& CopyOf(const Component& original, Vec3 position, Quat rotation) {
    return SameIn(Copy(original.Object(), position, rotation), original);
}
void Destroy(EngineObject& object) { World::Current().Destroy(object); }

}  // namespace Engine
