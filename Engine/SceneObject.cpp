/*
 * Carries out what concerns an object together with its tree: layers, activity, new components and
 * look-ups. Components are made from their TypeInfo, get their object and type, and are then
 * settled by the world. Look-ups go through Search, which shows living components to a callback
 * until it returns true; Broadcast uses the same walk and returns false to reach them all.
 */
#include "Engine/SceneObject.h"

#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

#include <stdexcept>

namespace Engine {

SceneObject::SceneObject(std::string name) : _name(std::move(name)), _transform(*this) {}
SceneObject::~SceneObject() = default;

void SceneObject::SetTreeLayer(int layer) {
    SetLayer(layer);
    for (int i = 0; i < _transform.ChildCount(); ++i)
        _transform.Child(i).Object().SetTreeLayer(layer);
}

void SceneObject::SetActive(bool active) {
    // A repeated call ends here and doesn't settle the tree again.
    if (_active == active)
        return;
    _active = active;
    World::Current().SettleTree(*this);
}

void SceneObject::SurviveSceneLoads() {
    World& world = World::Current();
    // Scenes list only root objects, so a call on a child moves the whole tree that it belongs to.
    // Nothing happens if the root has no scene or is in the lasting one already.
    SceneObject& root = _transform.Root().Object();
    if (!root._scene || root._scene == world._lastingScene)
        return;
    world.Detach(root._transform);
    world.AddRoot(root, *world._lastingScene);
}

// The component's constructor has run before its object and type are set, so it can't use either.
// The returned reference stays valid when more components come, for the vector holds pointers.
Component& SceneObject::Append(const TypeInfo& type) {
    auto* component = type.createObject ? dynamic_cast<Component*>(type.createObject()) : nullptr;
    if (!component)
        throw std::runtime_error(type.name + " is no described component");
    component->_object = this;
    component->_type = &type;
    _components.emplace_back(component);
    // The transform keeps a direct pointer to its rectangle, which spares it a search.
    if (auto* rectangle = dynamic_cast<RectTransform*>(component))
        _transform._rectangle = rectangle;
    return *component;
}
Component& SceneObject::AddComponent(const std::type_info& type) { return AddComponent(Types::Of(type)); }
Component& SceneObject::AddComponent(const TypeInfo& type) {
    Component& component = Append(type);
    // Settled only after Append has set it up and put it in the list, so that its hooks can find
    // their object and the component on it.
    World::Current().Settle(component);
    return component;
}

// A table in each component type, indexed by the number of the wanted class. With three places and
// number 5 it grows to six, the new ones marked NotAsked. The caller may write its answer through
// the reference, but a later growth of the same table makes that invalid.
std::ptrdiff_t& Detail::WayTo(int wantedClass, const Component& component) {
    auto& ways = component.Type().waysTo;
    const auto index = static_cast<std::size_t>(wantedClass);
    if (index >= ways.size())
        ways.resize(index + 1, NotAsked);
    return ways[index];
}
// Counts up from 0 with each call, so a class must ask once and keep its number.
int Detail::NextWantedClass() {
    static int last = -1;
    return ++last;
}

// Look-ups

bool SceneObject::SearchSelf(const std::function<bool(Component&)>& accept) const {
    // By index, with the size read anew, because accept may add components to this object.
    for (std::size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->Handle().IsAlive() && accept(*_components[i]))
            return true;
    return false;
}
bool SceneObject::SearchTree(bool onlyActive, const std::function<bool(Component&)>& accept) const {
    // What lies below an inactive object is inactive in the tree as well, so the whole branch is
    // skipped.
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
            // The object itself comes first, then the walk upwards below the switch, which Parents
            // reaches directly.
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
    // Starts at the roots and leaves out inactive branches; the first accepted component ends the
    // search through the remaining scenes, too.
    for (const auto& scene : World::Current().Scenes())
        for (std::size_t i = 0; i < scene->Roots().size(); ++i)
            if (scene->Roots()[i]->Object().Search(Scope::ActiveTree, accept))
                return true;
    return false;
}

void Broadcast(SceneObject& object, std::string_view operation, const Value& argument) {
    object.Search(Scope::WholeTree, [&](Component& component) {
        if (const OperationInfo* info = component.Type().FindOperation(operation)) {
            // Caught for each component, so that one failure is logged and the others still get
            // the call.
            try {
                // The cast to void* gives the address of the complete object, wherever its
                // Component base lies within it.
                info->call(dynamic_cast<void*>(&component), *info, argument);
            } catch (...) {
                LogFailure((component.Type().name + "::" + std::string(operation)).c_str());
            }
        }
        return false;
    });
}

SceneObject& CreateObject(std::string name) { return World::Current().CreateObject(std::move(name)); }
void Destroy(EngineObject& object) { World::Current().Destroy(object); }

static void Describe(TypeBuilder<SceneObject>& type) { type.Operation("SetActive", &SceneObject::SetActive); }
static void Describe(TypeBuilder<Component>& type) { type.Operation("SetEnabled", &Component::SetEnabled); }
static const Described<SceneObject> sceneObject;
static const Described<Component> component;

}  // namespace Engine
