/*
 * Keeps the place of an object relative to its parent and works out its place in the world on
 * demand. Reading LocalToWorld fills the cached matrices up to the root; a change clears them
 * downwards. So a placed transform has only placed ones above it, and clearing can stop at the
 * first that isn't placed. Changes to the local values must end in PlaceChanged, or the cached
 * matrices go stale.
 */
#include "Engine/Transform.h"

#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/World.h"

#include <algorithm>

namespace Engine {

const std::string& Transform::Name() const { return _object.Name(); }
void Transform::SetName(std::string name) { _object.SetName(std::move(name)); }

// With a rectangle the position is kept there, and `_localPosition` is neither read nor written.
Vec3 Transform::LocalPosition() const { return _rectangle ? _rectangle->Place() : _localPosition; }
void Transform::SetLocalPosition(Vec3 position) {
    if (_rectangle)
        _rectangle->SetPlace(position);
    else
        _localPosition = position;
    PlaceChanged();
}
void Transform::SetLocalRotation(Quat rotation) {
    _localRotation = rotation;
    PlaceChanged();
}
void Transform::SetLocalScale(Vec3 scale) {
    _localScale = scale;
    PlaceChanged();
}

/// What is below moves along. Who has not been asked for his place since the last change knows already.
void Transform::PlaceChanged() {
    if (!_isPlaced)
        return;
    _isPlaced = false;
    // Counts the changes after which somebody has read the place: two moves without a read between
    // them raise it once and tell the listeners once.
    ++_version;
    TellListeners();
    for (Transform* child : _children)
        child->PlaceChanged();
}
void Transform::TellListeners() {
    for (PlaceListener* listener = _listeners; listener; listener = listener->_next)
        listener->OnPlaceChanged();
}
// The link is inside the listener itself, so it can stand in one list at a time and must not be
// added twice.
void Transform::AddListener(PlaceListener& listener) { listener._next = std::exchange(_listeners, &listener); }
void Transform::RemoveListener(PlaceListener& listener) {
    for (PlaceListener** each = &_listeners; *each; each = &(*each)->_next)
        if (*each == &listener) {
            *each = std::exchange(listener._next, nullptr);
            return;
        }
}

const Mat4& Transform::LocalToWorld() const {
    if (!_isPlaced) {
        const Mat4 local = Mat4::Placed(LocalPosition(), _localRotation, _localScale);
        _localToWorld = _parent ? _parent->LocalToWorld() * local : local;
        _isPlaced = true;
    }
    return _localToWorld;
}
Quat Transform::Rotation() const { return _parent ? _parent->Rotation() * _localRotation : _localRotation; }
// Multiplies the scales alone and leaves out the rotations between them.
Vec3 Transform::LossyScale() const { return _parent ? Scaled(_parent->LossyScale(), _localScale) : _localScale; }

/// What is scaled to nothing has no way back; 0 keeps it from becoming infinite for good.
static Vec3 Unscaled(Vec3 vector, Vec3 scale) {
    // For example, (6, 5, 0) by (2, 0, 1) gives (3, 0, 0).
    return {scale.x != 0.0f ? vector.x / scale.x : 0.0f, scale.y != 0.0f ? vector.y / scale.y : 0.0f,
            scale.z != 0.0f ? vector.z / scale.z : 0.0f};
}

// Undoes the parents first, then position, rotation and scale. Below no parent, at (10, 0, 0) with
// scale 2 and no rotation, the world point (14, 0, 0) becomes 4 and then 2 along x.
Vec3 Transform::ToLocal(Vec3 point) const {
    const Vec3 moved = _localRotation.Inverse() * ((_parent ? _parent->ToLocal(point) : point) - LocalPosition());
    return Unscaled(moved, _localScale);
}

void Transform::SetPosition(Vec3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }
void Transform::SetRotation(Quat rotation) {
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}
void Transform::RotateLocal(Vec3 axis, float degrees) {
    // A zero axis gives no direction to turn about. Normalizing keeps rounding errors from growing
    // over many small turns.
    if (!AreEqual(axis, Vec3{}))
        SetLocalRotation(Normalized(_localRotation * Quat::AboutAxis(axis, degrees)));
}
void Transform::LookAt(Vec3 point, Vec3 up) {
    if (const Vec3 way = point - Position(); !AreEqual(way, Vec3{}))
        SetRotation(LookRotation(way, up));
}

Transform& Transform::Root() { return _parent ? _parent->Root() : *this; }
bool Transform::IsChildOf(const Transform& other) const {
    return this == &other || (_parent && _parent->IsChildOf(other));
}
std::vector<Transform*>& Transform::Siblings() {
    if (_parent)
        return _parent->_children;
    static std::vector<Transform*> none;
    // Without parent and scene it is its own only sibling. That list is shared and filled anew by
    // each such call, so don't keep the reference.
    return _object._scene ? _object._scene->_roots : none = {this};
}
int Transform::SiblingIndex() const {
    const auto& siblings = const_cast<Transform*>(this)->Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}
void Transform::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    std::erase(siblings, this);
    // The index counts among the others, as this one is already taken out: in A, B, C, moving A to
    // 9 is clamped to 2 and gives B, C, A.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
    if (_rectangle)
        _rectangle->TreeChanged();
}

void Transform::SetParent(Transform* parent, bool keepWorld) {
    if (parent == _parent)
        return;
    if (parent && parent->IsChildOf(*this))
        throw std::invalid_argument("\"" + Name() + "\" can't stand below itself");
    // Read before the move, while the old parent still determines them; the scene below likewise,
    // so that a new root stays in the scene it was in.
    const Vec3 position = Position(), scale = LossyScale();
    const Quat rotation = Rotation();
    Scene* scene = Root()._object._scene;
    World& world = World::Current();
    // Called before the move and again after it, so once with the old parent in place and once
    // with the new one.
    if (_rectangle)
        _rectangle->TreeChanged();
    world.Detach(*this);
    _parent = parent;
    if (parent)
        parent->_children.push_back(this);
    else if (!_object._isTemplate)
        world.AddRoot(_object, scene ? *scene : world.ActiveScene());
    _isPlaced = true;  // or else those below would not hear of it
    PlaceChanged();
    if (keepWorld) {
        // A world scale of 2 below a parent of scale 4 becomes 0.5. Scale and rotation are written
        // directly because SetPosition ends in PlaceChanged for all three.
        _localScale = parent ? Unscaled(scale, parent->LossyScale()) : scale;
        _localRotation = parent ? parent->Rotation().Inverse() * rotation : rotation;
        SetPosition(position);
    }
    if (_rectangle)
        _rectangle->TreeChanged();
    world.SettleTree(_object);
}

void Describe(TypeBuilder<Transform>&) {}
static const Described<Transform> transform;

}  // namespace Engine
