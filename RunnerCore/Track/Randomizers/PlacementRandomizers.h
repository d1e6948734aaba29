#pragma once

#include "Engine/Math.h"
#include "RunnerCore/Track/Chunks/Mirrorable.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

#include <string>

namespace QARVO::Dunrail {

/// Puts its object on one of the lanes. Nothing uses it yet.
class RandomLane final : public ChunkRandomizer {
public:
    void ApplyRandomizer(QarvoRandom& random) override;

private:
    friend void Describe(Engine::TypeBuilder<RandomLane>& type);

    // Set in content: the possible lanes.
    bool _left = true;
    bool _middle = true;
    bool _right = true;
};

/// Moves and turns its object a little. It only changes looks, so it doesn't follow the track's seed.
/// Nothing uses it yet.
class TransformRandomizer final : public ChunkRandomizer {
public:
    void Initialize() override;
    void ApplyRandomizer(QarvoRandom& random) override;

private:
    friend void Describe(Engine::TypeBuilder<TransformRandomizer>& type);

    // Set in content: the most that it moves and turns, each way.
    Engine::Vec3 _offsetJitter;
    Engine::Vec3 _rotationJitter;  // degrees

    Engine::Vec3 _initialLocalPosition;
    Engine::Quat _initialLocalRotation;
};

/// Exchanges left and right of what lies below it.
///
/// Being mirrored is a state: a part of the track that is used again is mirrored back only when it wants to.
class MirrorRandomizer final : public ChunkRandomizer {
public:
    void ApplyRandomizer(QarvoRandom& random) override;
    std::string NameInChunk() const;

private:
    friend void Describe(Engine::TypeBuilder<MirrorRandomizer>& type);
    bool WantsToBeMirrored(QarvoRandom& random) const;
    static void TellMirrored(const Engine::SceneObject& object);

    // Set in content.
    float _mirrorProbability = 0.5f;
    bool _inheritParentMirroring = false;  // does as the nearest one above, and draws nothing

    bool _mirrored = false;
};

}  // namespace QARVO::Dunrail
