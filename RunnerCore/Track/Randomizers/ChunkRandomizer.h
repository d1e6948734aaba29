#pragma once

#include "Engine/Component.h"
#include "Foundation/Random/QarvoRandom.h"

namespace QARVO::Dunrail {

/// Varies a part of the track, or of a model, each time it is placed.
///
/// The track's seed decides what comes out, so each kind promises what it draws, whatever the result.
class ChunkRandomizer : public Engine::Component {
public:
    virtual void Initialize() {}
    virtual void ApplyRandomizer(QarvoRandom& random) = 0;
};

void ShowOnlyChild(const Engine::Transform& parent, int index);  // -1: none

}  // namespace QARVO::Dunrail
