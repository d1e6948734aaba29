#pragma once

#include "Engine/EngineObject.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {

class RectTransform;
class SceneObject;

/// Is told when a transform may have moved, once until its place is read again.
class PlaceListener {
protected:
    virtual void OnPlaceChanged() = 0;
    ~PlaceListener() = default;

private:
    friend class Transform;
    PlaceListener* _next = nullptr;
};

/// Where a scene object stands, and what stands below it.
///
/// Positions, rotations and scales are read and written in the space of the parent (Local...) or of the
/// world.
class Transform : public EngineObject {
public:
    explicit Transform(SceneObject& object) : _object(object) {}

    SceneObject& Object() const { return _object; }
    const std::string& Name() const override;
    void SetName(std::string name) override;

    Vec3 LocalPosition() const;
    Quat LocalRotation() const { return _localRotation; }
    Vec3 LocalEulerAngles() const { return _localRotation.ToEuler(); }
    Vec3 LocalScale() const { return _localScale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Quat::FromEuler(degrees)); }
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const { return LocalToWorld().Position(); }
    Quat Rotation() const;
    Vec3 EulerAngles() const { return Rotation().ToEuler(); }
    Vec3 LossyScale() const;
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEulerAngles(Vec3 degrees) { SetRotation(Quat::FromEuler(degrees)); }

    Vec3 Forward() const { return Rotation() * Engine::Forward; }
    Vec3 Right() const { return Rotation() * Engine::Right; }
    Vec3 Up() const { return Rotation() * Engine::Up; }

    const Mat4& LocalToWorld() const;
    Mat4 WorldToLocal() const { return LocalToWorld().Inverse(); }
    Vec3 ToWorld(Vec3 point) const { return LocalToWorld().Point(point); }
    Vec3 ToLocal(Vec3 point) const;

    void RotateLocal(Vec3 axis, float degrees);     // about an axis of any length, in the object's own space
    void LookAt(Vec3 point, Vec3 up = Engine::Up);  // a point at the own position leaves the rotation alone

    Transform* Parent() const { return _parent; }
    Transform& Root();
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Transform& Child(int index) const { return *_children.at(index); }
    bool IsChildOf(const Transform& other) const;  // also true for itself
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// As last child. Keeps the place in the world, or else the local values.
    void SetParent(Transform* parent, bool keepWorld);

    /// By which it is placed in the rectangle of its parent. Only parts of screens have one.
    RectTransform* Rectangle() const { return _rectangle; }

    /// Grows whenever the place in the world may have changed.
    std::uint32_t Version() const { return _version; }
    void AddListener(PlaceListener& listener);
    void RemoveListener(PlaceListener& listener);
    void TellListeners();

private:
    friend class RectTransform;
    friend class SceneObject;
    friend class World;

    void PlaceChanged();
    std::vector<Transform*>& Siblings();

    SceneObject& _object;
    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    RectTransform* _rectangle = nullptr;
    Vec3 _localPosition;  // without a rectangle
    Quat _localRotation;
    Vec3 _localScale = One;
    mutable Mat4 _localToWorld;
    mutable bool _isPlaced = false;  // _localToWorld is up to date
    std::uint32_t _version = 0;
    /// Few have any: a list through the listeners costs the others nothing.
    PlaceListener* _listeners = nullptr;
};

}  // namespace Engine
