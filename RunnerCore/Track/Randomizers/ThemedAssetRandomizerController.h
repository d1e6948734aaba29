#pragma once

#include "Engine/Component.h"

#include <vector>

namespace QARVO::Dunrail {

class ChunkRandomizer;

/// Varies a model of the theme each time it is placed, without regard to the track's seed. Nothing uses it yet.
class ThemedAssetRandomizerController final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    void ApplyAll();

    std::vector<Engine::Ref<ChunkRandomizer>> _randomizers;
};

}  // namespace QARVO::Dunrail
