/*
 * Moves objects when a part of the track is placed: onto a lane, by a small jitter, or to the
 * other side. The lane and the jitter are set anew from fixed values at each call, while mirroring
 * toggles and so depends on _mirrored matching what was last done to the children. Initialize must
 * run before the jitter is applied, since it stores the starting place.
 */
#include "RunnerCore/Track/Randomizers/PlacementRandomizers.h"

#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

#include <array>
#include <span>

namespace QARVO::Dunrail {

void RandomLane::ApplyRandomizer(QarvoRandom& random) {
    // Possible lanes are packed at the front, so that the draw sees only those: without the
    // middle, lanes begins with -CellWidth and CellWidth, and count is 2.
    std::array<float, 3> lanes{};
    std::size_t count = 0;
    for (const auto [isPossible, x] :
         {std::pair(_left, -WorldConstants::CellWidth), {_middle, 0.0f}, {_right, WorldConstants::CellWidth}})
        if (isPossible)
            lanes[count++] = x;
    if (count == 0)
        return;
    const Engine::Vec3 position = GetTransform().LocalPosition();
    const float x = random.RandomElement(std::span(lanes).first(count));
    GetTransform().SetLocalPosition({x, position.y, position.z});
}

void TransformRandomizer::Initialize() {
    _initialLocalPosition = GetTransform().LocalPosition();
    _initialLocalRotation = GetTransform().LocalRotation();
}

// The jitter adds to the stored start rather than to the current place, so repeated calls don't
// drift away. The track's random source stays untouched.
void TransformRandomizer::ApplyRandomizer(QarvoRandom&) {
    const auto jitter = [](Engine::Vec3 most) {
        Engine::Vec3 drawn;
        for (int axis = 0; axis < 3; ++axis)
            drawn[axis] = Engine::Random::Range(-most[axis], most[axis]);
        return drawn;
    };
    GetTransform().SetLocalPosition(_initialLocalPosition + jitter(_offsetJitter));
    GetTransform().SetLocalRotation(_initialLocalRotation * Engine::Quat::FromEuler(jitter(_rotationJitter)));
}

void MirrorRandomizer::ApplyRandomizer(QarvoRandom& random) {
    if (WantsToBeMirrored(random) == _mirrored)
        return;
    _mirrored = !_mirrored;
    TellMirrored(Object());
    for (int i = 0; i < GetTransform().ChildCount(); ++i) {
        Engine::Transform& child = GetTransform().Child(i);
        const auto wide = child.Object().Find<ICellMirrorable>();
        // The formula takes x as the leftmost of the lanes that the child covers. With a width of
        // 2 and x at 0 it covers 0 and CellWidth; mirrored it covers -CellWidth and 0, so x
        // becomes -CellWidth. Doing the same again gives 0 back.
        const int otherLanes = wide ? wide->MirrorCellWidth() - 1 : 0;
        TellMirrored(child.Object());
        const Engine::Vec3 position = child.LocalPosition();
        child.SetLocalPosition(
            {-WorldConstants::CellWidth * static_cast<float>(otherLanes) - position.x, position.y, position.z});
    }
}

bool MirrorRandomizer::WantsToBeMirrored(QarvoRandom& random) const {
    if (!_inheritParentMirroring || !GetTransform().Parent())
        return random.Value() <= _mirrorProbability;
    // Reads the state as it stands, so the randomizer above must be applied before this one.
    if (const auto above = Object().Find<MirrorRandomizer>(Engine::Scope::Parents))
        return above->_mirrored;
    Engine::LogWarning("MirrorRandomizer on " + NameInChunk() +
                       " is set to inherit mirroring from parent, but no parent MirrorRandomizer script "
                       "found! Defaulting to not-mirror");
    return false;
}

// Reaches only components on the object itself, not those further down.
void MirrorRandomizer::TellMirrored(const Engine::SceneObject& object) {
    for (const auto& component : object.Components())
        if (auto* mirrorable = dynamic_cast<IMirrorableCallback*>(component.get()))
            mirrorable->MirrorCallback();
}

std::string MirrorRandomizer::NameInChunk() const {
    std::string name = Name();
    // Goes up to the nearest chunk and includes its name, or up to the root if there is none.
    for (const Engine::Transform* above = GetTransform().Parent(); above; above = above->Parent()) {
        name = above->Name() + "/" + name;
        if (above->Object().Find<Chunk>())
            break;
    }
    return name;
}

void Describe(Engine::TypeBuilder<RandomLane>& type) {
    type.Base<ChunkRandomizer>().Field<&RandomLane::_left>().Field<&RandomLane::_middle>().Field<&RandomLane::_right>();
}
static const Engine::Described<RandomLane> lane;

void Describe(Engine::TypeBuilder<TransformRandomizer>& type) {
    type.Base<ChunkRandomizer>()
        .Field<&TransformRandomizer::_offsetJitter>()
        .Field<&TransformRandomizer::_rotationJitter>();
}
static const Engine::Described<TransformRandomizer> transform;

void Describe(Engine::TypeBuilder<MirrorRandomizer>& type) {
    type.Base<ChunkRandomizer>()
        .Field<&MirrorRandomizer::_mirrorProbability>()
        .Field<&MirrorRandomizer::_inheritParentMirroring>();
}
static const Engine::Described<MirrorRandomizer> mirror;

}  // namespace QARVO::Dunrail
