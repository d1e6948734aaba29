#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <memory>
#include <vector>

namespace Engine {

/// Local placement of a node.
struct Placement {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1.0f, 1.0f, 1.0f};
};

/// Where a scene object stands, and what stands below it.
class Transform : public EngineObject {
public:
    explicit Transform(SceneObject& object) : _object(object) {}

    SceneObject& Object() const { return _object; }
    const std::string& Name() const override;

    Transform* Parent() const { return _parent; }
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Transform& Child(int index) const { return *_children.at(static_cast<std::size_t>(index)); }
    void SetParent(Transform* parent, bool keepWorld);

    Vec3 Position() const;
    Vec3 LocalPosition() const { return _local.position; }
    void SetPosition(Vec3 position);
    void SetLocalPosition(Vec3 position);

private:
    friend class World;

    SceneObject& _object;
    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    Placement _local;
};

/// A node of a scene, with a place and any number of components.
class SceneObject final : public EngineObject {
public:
    const std::string& Name() const override { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    Transform& GetTransform() { return _transform; }
    const Transform& GetTransform() const { return _transform; }

    bool IsActive() const { return _active; }
    bool IsActiveInTree() const { return _activeInTree; }
    void SetActive(bool active);

    template <class T>
    T& AddComponent() {
        return static_cast<T&>(AddComponent(typeid(T)));
    }
    Component& AddComponent(const std::type_info& type);

    template <class T>
    Ref<T> Find() const {
        for (const auto& component : _components)
            if (T* found = dynamic_cast<T*>(component.get()); found && component->Handle().IsAlive())
                return Ref<T>(found);
        return {};
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    ~SceneObject() override;

private:
    friend class World;
    explicit SceneObject(std::string name);

    std::string _name;
    Transform _transform;
    std::vector<std::unique_ptr<Component>> _components;
    bool _active = true;
    bool _activeInTree = false;
    bool _isTemplate = false;
};

}  // namespace Engine
