/*
 * Brings objects and components into a world, runs their hooks as their state changes, and takes
 * them out again. Changed flags have no effect by themselves: SettleTrees works out what is shown
 * now, and Settle runs the hooks that the difference calls for. Destroying marks things as dying,
 * settles them so that they get disabled, and moves them to lists that CleanUp empties. Hooks may
 * change or destroy the very things being handled, so flags and handles are read again after they
 * ran.
 */
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

#include <algorithm>
#include <stdexcept>

namespace Engine {

// Coming into being

SceneObject& World::NewObject(std::string name) {
    _objects.emplace_back(new SceneObject(std::move(name)));
    // Bury() needs this index to take the object out of _objects without a search.
    _objects.back()->_place = _objects.size() - 1;
    return *_objects.back();
}
SceneObject& World::CreateObject(std::string name, Transform* parent) {
    SceneObject& object = NewObject(std::move(name));
    object._transform._parent = parent;
    if (parent)
        parent->_children.push_back(&object._transform);
    else
        AddRoot(object, *_activeScene);
    // Comes after the link to a parent or scene, from which it decides whether the object is
    // shown.
    SettleTree(object);
    return object;
}
// Gets neither a parent nor a scene here, and SettleTrees() never counts a template as shown.
SceneObject& World::CreateTemplate(std::string name) {
    SceneObject& object = NewObject(std::move(name));
    object._isTemplate = true;
    return object;
}

void World::AddRoot(SceneObject& object, Scene& scene) {
    object._scene = &scene;
    scene._roots.push_back(&object._transform);
}
// Leaves _parent as it is, so the caller has to set it anew. A root loses its scene at once, and a
// second call then does nothing.
void World::Detach(Transform& transform) {
    if (transform._parent)
        std::erase(transform._parent->_children, &transform);
    else if (Scene* scene = std::exchange(transform._object._scene, nullptr))
        std::erase(scene->_roots, &transform);
}

// Hooks

/// The described references of a component that read none: mostly the reason for its failure.
static std::string EmptyReferences(const Component& component) {
    std::string names;
    // The cast to void gives the start of the whole derived object, from which the field is found;
    // the Component part may lie elsewhere in it.
    for (const FieldInfo* field : component.Type().AllFields())
        if (field->type->isEmpty && field->type->isEmpty(field->In(dynamic_cast<const void*>(&component))))
            names += " " + std::string(field->name);
    return names;
}

// Gives a text such as: Door::OnCreated of "Gate" (not set: hinge).
void World::LogHookFailure(const Component& component, const char* hook) {
    std::string where = component.Type().name + "::" + hook + " of \"" + component.Name() + "\"";
    if (const std::string empty = EmptyReferences(component); !empty.empty())
        where += " (not set:" + empty + ")";
    LogFailure(where.c_str());
}

// These hooks run under World::Guard with their name, like those that World calls itself.
void Hooks::TriggerEnter(Component& component, Collider& other) {
    World::Guard(component, "OnTriggerEnter", [&] { component.OnTriggerEnter(other); });
}
void Hooks::TriggerStay(Component& component, Collider& other) {
    World::Guard(component, "OnTriggerStay", [&] { component.OnTriggerStay(other); });
}
void Hooks::TriggerExit(Component& component, Collider& other) {
    World::Guard(component, "OnTriggerExit", [&] { component.OnTriggerExit(other); });
}
void Hooks::ControllerContact(Component& component, const Contact& contact) {
    World::Guard(component, "OnControllerContact", [&] { component.OnControllerContact(contact); });
}
void Hooks::ParticlesStopped(Component& component) {
    World::Guard(component, "OnParticlesStopped", [&] { component.OnParticlesStopped(); });
}

// Reached when a type doesn't override the hook, and then marks the whole type as having no
// update. An override that called this would switch off the updates of its own type.
void Component::OnUpdate() { Type().hasUpdate = false; }
void Component::OnLateUpdate() { Type().hasLateUpdate = false; }
Transform& Component::GetTransform() const { return _object->GetTransform(); }
const std::string& Component::Name() const { return _object->Name(); }
void Component::SetName(std::string name) { _object->SetName(std::move(name)); }
const std::string& Component::Tag() const { return _object->Tag(); }
int Component::Layer() const { return _object->Layer(); }
void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled)
        return;
    _enabled = enabled;
    // Without an object only the flag is kept, and a later Settle() acts on it.
    if (_object)
        World::Current().Settle(*this);
}

/// Brings the hooks of a component in line with its flags. A hook may change the flags and come back here.
void World::Settle(Component& component) {
    // A lambda and not a constant, because OnCreated() may hide or destroy the component before
    // the second use.
    const auto isLive = [&] { return component._object->_activeInTree && !component._dying; };
    if (isLive() && !component._created) {
        // Set before the hook, so that a nested Settle() doesn't create the component twice.
        component._created = true;
        bool hasFailed = true;
        Guard(component, "OnCreated", [&] {
            component.OnCreated();
            // Not reached when OnCreated() throws, so hasFailed stays true.
            hasFailed = false;
        });
        if (hasFailed)
            component._enabled = false;  // half made, it would only fail again
    }
    const bool on = isLive() && component._enabled;
    if (on == component._on || !component._created)
        return;
    // Set before the hook as well. If OnEnabled() disables its own component, the nested call sees
    // _on as true and runs OnDisabled() at once.
    component._on = on;
    if (on) {
        if (component._started)
            Enlist(component);
        else
            _waitForStart.push_back(&component);
        Guard(component, "OnEnabled", [&] { component.OnEnabled(); });
    } else {
        Guard(component, "OnDisabled", [&] { component.OnDisabled(); });
    }
}

namespace {
/// A list for the length of a call. Its memory is kept for the next one, also when calls lie inside each
/// other.
class Scratch {
public:
    // Takes the vector out of _free while this object lives, so a nested call gets another one.
    // That happens when a hook run by SettleTrees() shows or hides further objects.
    Scratch() {
        if (!_free.empty()) {
            list = std::move(_free.back());
            _free.pop_back();
        }
    }
    ~Scratch() {
        list.clear();
        _free.push_back(std::move(list));
    }
    std::vector<Component*> list;

private:
    static inline std::vector<std::vector<Component*>> _free;
};
}  // namespace

void World::SettleTree(SceneObject& root) {
    Transform* const only[] = {&root._transform};
    SettleTrees(only);
}
// First updates the flags of all the trees, then runs hooks. So each hook sees the final state,
// and one that adds or removes children can't disturb the walk.
void World::SettleTrees(std::span<Transform* const> roots) {
    Scratch changed;
    bool inOrder = true;
    const auto collect = [&](auto& self, SceneObject& object) -> void {
        const Transform* parent = object._transform._parent;
        // Reads the parent's result, so parents must be handled before their children. A root is
        // shown only in a scene that isn't hidden.
        const bool isShown = object._active && !object._isTemplate && !object._isDying &&
                             (parent ? parent->Object()._activeInTree : object._scene && !object._scene->_isHidden);
        // What lies below an unchanged object is skipped, so a flag changed further down must be
        // settled from its own object.
        if (isShown == object._activeInTree)
            return;
        object._activeInTree = isShown;
        for (const auto& component : object._components) {
            changed.list.push_back(component.get());
            inOrder = inOrder && component->_type->creationOrder == 0;
        }
        for (const Transform* child : object._transform._children)
            self(self, child->Object());
    };
    for (Transform* root : roots)
        collect(collect, root->Object());
    // The sort is stable: components of equal order stay in tree order, parents first. With all
    // orders at 0 it isn't needed.
    if (!inOrder)
        std::stable_sort(changed.list.begin(), changed.list.end(), [](const Component* a, const Component* b) {
            return a->_type->creationOrder < b->_type->creationOrder;
        });
    for (Component* component : changed.list) {  // the dead stay in memory until the frame ends
        // Routines end when the object is hidden; disabling just the component leaves them
        // running.
        if (component->_hasRoutines && !component->_object->_activeInTree)
            StopRoutines(*component);
        Settle(*component);
    }
}

// Collects before telling, since a hook may create or destroy components. The flags are checked at
// each turn, as an earlier hook may have destroyed a later component.
void World::TellAll(void (*tell)(Component&, bool), bool value, const char* hook) {
    Scratch all;
    SearchScenes([&](Component& component) {
        all.list.push_back(&component);
        return false;
    });
    for (Component* component : all.list)
        if (component->_created && !component->_dying)
            Guard(*component, hook, [&] { tell(*component, value); });
}

// Ends

void World::Destroy(EngineObject& object) {
    // Makes a second Destroy() of the same object harmless.
    if (!object.Handle().IsAlive())
        return;
    if (auto* component = dynamic_cast<Component*>(&object))
        DestroyComponent(*component);
    else if (auto* transform = dynamic_cast<Transform*>(&object))
        DestroyTree(transform->Object());
    else if (auto* data = dynamic_cast<DataObject*>(&object))
        DestroyData(*data);
    else if (auto* root = dynamic_cast<SceneObject*>(&object))
        DestroyTree(*root);
    else
        throw std::runtime_error("\"" + object.Name() + "\" can't be destroyed");
}

void World::DestroyComponent(Component& component) {
    // Must come before Settle(), which sees the component as no longer live and so disables it.
    component._dying = true;
    Settle(component);
    StopRoutines(component);
    if (!component.Handle().IsAlive())
        return;  // its disabled hook was faster
    component.LeaveTable();
    // The transform keeps a plain pointer to its rectangle, which would dangle once the component
    // is freed.
    if (&component == component._object->_transform._rectangle)
        component._object->_transform._rectangle = nullptr;
    auto& siblings = component._object->_components;
    const auto own =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& each) { return each.get() == &component; });
    // Moved and not freed, because one of the component's own hooks may be running right now.
    _dyingComponents.push_back(std::move(*own));
    siblings.erase(own);
}

void World::DestroyData(DataObject& data) {  // a mesh or a material that code made
    // Leaves the table before the hook, so that a Destroy() of the same object from OnDisabled()
    // returns at once.
    data.LeaveTable();
    try {
        if (std::exchange(data._isOn, false))
            data.OnDisabled();
    } catch (...) {
        LogFailure("OnDisabled of a data object");
    }
    const auto own = std::find_if(_data.begin(), _data.end(), [&](const auto& each) { return each.get() == &data; });
    _dyingData.push_back(std::move(*own));
    _data.erase(own);
}

void World::DestroyTree(SceneObject& root) {
    root._isDying = true;
    // Runs before Detach(), so the disabled hooks still find the object in its place in the tree.
    SettleTree(root);
    if (!root.Handle().IsAlive())
        return;  // a disabled hook was faster
    Detach(root._transform);
    root._transform._parent = nullptr;
    Bury(root);
}
// Runs no hooks of its own: SettleTree() has already disabled what was shown. Each object of the
// tree is owned by _objects and so is moved one by one.
void World::Bury(SceneObject& object) {
    object._isDying = true;
    for (const auto& component : object._components) {
        component->_dying = true;
        StopRoutines(*component);
        component->LeaveTable();
    }
    object._transform.LeaveTable();
    object.LeaveTable();
    // The last object takes over the freed place, so nothing else shifts: with five objects,
    // burying place 1 moves the one at 4 to 1. Its index must be set before the swap.
    _objects.back()->_place = object._place;
    std::swap(_objects.back(), _objects[object._place]);
    _dyingObjects.push_back(std::move(_objects.back()));
    _objects.pop_back();
    for (const Transform* child : object._transform._children)
        Bury(child->Object());
}

void World::CleanUp() {
    // Cleared once, so data destroyed by an OnRemoved() below waits for the next call.
    _dyingData.clear();
    while (!_dyingObjects.empty() || !_dyingComponents.empty()) {
        // Goes by index because DestroyTree() appends to this list, and the added objects get
        // their turn too.
        for (std::size_t i = 0; i < _dyingObjects.size(); ++i) {
            // A copy, since Detach() erases each child from the original list during the loop.
            const std::vector<Transform*> children = _dyingObjects[i]->_transform._children;
            for (Transform* child : children)  // what was put under the dying dies with them
                if (child->Handle().IsAlive())
                    DestroyTree(child->Object());
        }
        // The lists are taken over whole. What OnRemoved() destroys lands in fresh lists and gets
        // another round of the outer loop.
        const auto objects = std::exchange(_dyingObjects, {});
        const auto components = std::exchange(_dyingComponents, {});
        const auto end = [](Component& component) {
            // Only what has had its OnCreated() called is told of its removal.
            if (component._created)
                Guard(component, "OnRemoved", [&] { component.OnRemoved(); });
        };
        for (const auto& component : components)
            end(*component);
        for (const auto& object : objects)
            for (const auto& component : object->_components)
                end(*component);
        // These lists hold plain pointers, so the dying must leave them before this round's
        // objects and components are freed at its end.
        std::erase_if(_waitForStart, [](const Component* each) { return each->_dying; });
        std::erase_if(_updated, [](const Updated& each) { return each.component->_dying; });
        std::erase_if(_arrivals, [](const Updated& each) { return each.component->_dying; });
    }
}

}  // namespace Engine
