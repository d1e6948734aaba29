#pragma once

#include "Engine/Component.h"
#include "Engine/Transform.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

class Scene;

/// Where a look-up searches: parents before children, siblings in order, components in their order on the
/// object.
enum class Scope {
    Self,
    ActiveTree,  // the object and all below it that are active in the tree
    WholeTree,   // the inactive ones, too
    Parents,     // upwards, nearest first, without the object itself
    SelfAndParents,
};

/// A node of a scene, with a place and any number of components.
class SceneObject final : public EngineObject {
public:
    ~SceneObject() override;

    const std::string& Name() const override { return _name; }
    void SetName(std::string name) override { _name = std::move(name); }
    Transform& GetTransform() { return _transform; }
    const Transform& GetTransform() const { return _transform; }

    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    int Layer() const { return _layer; }  // 0 to 31
    void SetLayer(int layer) {
        _layer = layer;
        _transform.TellListeners();  // physics sorts by layer, too
    }
    void SetTreeLayer(int layer);  // also of all below it

    bool IsActive() const { return _active; }
    bool IsActiveInTree() const { return _activeInTree; }
    void SetActive(bool active);  // the hooks of the whole subtree run before it returns
    void SurviveSceneLoads();     // together with the root above it

    bool IsTemplate() const { return _isTemplate; }

    template <class T>
    T& AddComponent() {
        return static_cast<T&>(AddComponent(typeid(T)));
    }
    Component& AddComponent(const std::type_info& type);
    Component& AddComponent(const TypeInfo& type);
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    /// By class, base class or interface; none, or an empty list, when nothing fits.
    template <class T>
    Ref<T> Find(Scope scope = Scope::Self) const {
        T* found = nullptr;
        Search(scope, [&found](Component& component) {
            found = As<T>(component);
            return found != nullptr;
        });
        return found ? Ref<T>(found) : Ref<T>();
    }
    template <class T>
    std::vector<Ref<T>> FindAll(Scope scope = Scope::Self) const {
        std::vector<Ref<T>> all;
        Search(scope, [&all](Component& component) {
            if (T* found = As<T>(component))
                all.push_back(Ref<T>(found));
            return false;
        });
        return all;
    }
    template <class T>
    T& GetOrAdd() {
        const Ref<T> found = Find<T>();
        return found ? *found : AddComponent<T>();
    }

    /// Shows each component in turn, until one is accepted. Dead ones are never shown.
    bool Search(Scope scope, const std::function<bool(Component&)>& accept) const;

private:
    friend class Transform;
    friend class World;
    explicit SceneObject(std::string name);

    Component& Append(const TypeInfo& type);  // without any hook
    bool SearchSelf(const std::function<bool(Component&)>& accept) const;
    bool SearchTree(bool onlyActive, const std::function<bool(Component&)>& accept) const;

    std::string _name;
    std::string _tag;
    int _layer = 0;
    Transform _transform;
    std::vector<std::unique_ptr<Component>> _components;
    Scene* _scene = nullptr;  // of a root object
    std::size_t _place = 0;   // in the world's list
    bool _active = true;
    bool _activeInTree = false;
    bool _isTemplate = false;
    bool _isDying = false;
};

// The free functions that game code uses. All of them mean the running world.

SceneObject& CreateObject(std::string name);  // empty and active, at the root of the active scene

/// A copy has all that content set; what refers to something inside the original refers to its copy. Without
/// a parent it stands where the original stands.
SceneObject& Copy(const SceneObject& original, Transform* parent = nullptr);
SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation);
Component& CopyOf(const Component& original, Transform* parent);
Component& CopyOf(const Component& original, Vec3 position, Quat rotation);

/// Of an object named by one of its components: gives that component of the copy.
template <class T>
    requires std::derived_from<T, Component>
T& Copy(const T& original, Transform* parent = nullptr) {
    return static_cast<T&>(CopyOf(original, parent));
}
template <class T>
    requires std::derived_from<T, Component>
T& Copy(const T& original, Vec3 position, Quat rotation) {
    return static_cast<T&>(CopyOf(original, position, rotation));
}

/// A scene object with all below it, or one component. Afterwards every Ref to it reads none; hooks that are
/// still on the stack go on safely, for the memory lasts until the frame ends. Destroying twice does nothing.
void Destroy(EngineObject& object);
template <class T>
void Destroy(const Ref<T>& object) {
    if (object)
        Destroy(static_cast<EngineObject&>(*object));
}

bool SearchScenes(const std::function<bool(Component&)>& accept);  // active objects of all scenes
template <class T>
Ref<T> FindInScenes() {
    T* found = nullptr;
    SearchScenes([&found](Component& component) {
        found = As<T>(component);
        return found != nullptr;
    });
    return found ? Ref<T>(found) : Ref<T>();
}

/// Calls an operation by its name on every component of the object and below it that has one.
void Broadcast(SceneObject& object, std::string_view operation, const class Value& argument);

}  // namespace Engine
