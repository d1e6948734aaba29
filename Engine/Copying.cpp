/*
 * Copies an object with its components and all objects below it. Copies::Make first creates the
 * whole tree and notes which copy belongs to which original id; only then does Fill copy the
 * fields, so that CopyOf can answer for any object of the tree. World::CopyTree runs both passes,
 * places the root and settles the tree. The free functions at the end choose the place and return
 * the copy of what they were given.
 */
#include "Engine/World.h"

#include <unordered_map>

namespace Engine {

/// What became of the objects of one tree.
class World::Copies final : public CopyMap {
public:
    explicit Copies(World& world) : _world(world) {}

    /// Objects and components first: they may refer to each other in any direction.
    SceneObject& Make(const SceneObject& original, Transform* parent) {
        SceneObject& copy = _world.NewObject(original._name);
        copy._active = original._active;
        copy._tag = original._tag;
        copy._layer = original._layer;
        copy.SetHideFlags(original.GetHideFlags());
        copy._transform._localPosition = original._transform._localPosition;
        copy._transform._localRotation = original._transform._localRotation;
        copy._transform._localScale = original._transform._localScale;
        copy._transform._parent = parent;
        if (parent)
            parent->_children.push_back(&copy._transform);
        // The object, its transform and each component have ids of their own, and a field may
        // refer to any of them, so all are entered.
        _copies[original.InstanceId()] = &copy;
        _copies[original._transform.InstanceId()] = &copy._transform;
        for (const auto& component : original._components) {
            // Only the type and the enabled state are copied now; the other fields wait for Fill.
            Component& copied = copy.Append(component->Type());
            copied._enabled = component->_enabled;
            _copies[component->InstanceId()] = &copied;
            _components.emplace_back(component.get(), &copied);
        }
        for (const Transform* child : original._transform._children)
            Make(child->Object(), &copy._transform);
        return copy;
    }
    void Fill() {
        for (const auto& [from, to] : _components)
            CopyRecord(from->Type(), dynamic_cast<void*>(to), dynamic_cast<const void*>(from), *this);
    }
    // Null means that the original lies outside the copied tree, which lets a caller keep such a
    // reference as it is.
    EngineObject* CopyOf(ObjectHandle original) const override {
        const auto found = _copies.find(original.Id());
        return found == _copies.end() ? nullptr : found->second;
    }

private:
    World& _world;
    std::unordered_map<std::int32_t, EngineObject*> _copies;
    std::vector<std::pair<const Component*, Component*>> _components;
};

// The wanted object must be the original, its transform, a component of it or something below it:
// the result is looked up among the copies and dereferenced without a test.
EngineObject& World::CopyTree(const SceneObject& original, const EngineObject& wanted, Transform* parent,
                              Vec3 localPosition, Quat localRotation) {
    Copies copies(*this);
    SceneObject& root = copies.Make(original, parent);
    // Only the root is renamed; the objects below keep their names.
    root._name += "(Clone)";
    root._transform._localPosition = localPosition;
    root._transform._localRotation = localRotation;
    if (!parent)
        AddRoot(root, *_activeScene);
    // Needs the complete tree from Make, since a field may point to an object that is made late.
    copies.Fill();
    if (!parent)
        root._transform.SetLocalPosition(localPosition);  // a rectangle has its place from its fields
    SettleTree(root);
    return *copies.CopyOf(wanted.Handle());  // also when its first hook has destroyed it
}

/// Under a parent the place below it is kept, else the place in the world.
static EngineObject& CopyWith(World& world, const SceneObject& original, const EngineObject& wanted,
                              Transform* parent) {
    const Transform& place = original.GetTransform();
    // Without a parent the copy becomes a root, where local and world place are the same, so the
    // original's world place is passed as the local one.
    return parent ? world.CopyTree(original, wanted, parent, place.LocalPosition(), place.LocalRotation())
                  : world.CopyTree(original, wanted, nullptr, place.Position(), place.Rotation());
}

SceneObject& Copy(const SceneObject& original, Transform* parent) {
    return static_cast<SceneObject&>(CopyWith(World::Current(), original, original, parent));
}
SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation) {
    return static_cast<SceneObject&>(World::Current().CopyTree(original, original, nullptr, position, rotation));
}
// Copies the whole tree of the component's object and returns the matching component in it.
Component& CopyOf(const Component& original, Transform* parent) {
    return static_cast<Component&>(CopyWith(World::Current(), original.Object(), original, parent));
}
Component& CopyOf(const Component& original, Vec3 position, Quat rotation) {
    return static_cast<Component&>(World::Current().CopyTree(original.Object(), original, nullptr, position, rotation));
}

}  // namespace Engine
