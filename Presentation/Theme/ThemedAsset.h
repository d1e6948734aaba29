#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"

#include <optional>
#include <vector>

class QarvoRandom;

namespace QARVO::Dunrail {

class ChunkRandomizer;

/// Sits on every model that a theme gives to the track.
class ThemedAsset : public Engine::Component {
public:
    /// Upright and in its own size. Raises OnAssetSpawned.
    void PlaceAssetAtParent(Engine::Transform& parent, Engine::Vec3 localPosition);

    /// Varies the model anew, also one that was varied before.
    void ApplyRandomizers(QarvoRandom& random);

    Engine::Event<> OnAssetSpawned;
    Engine::Event<> OnAssetDespawned;

private:
    std::optional<std::vector<Engine::Ref<ChunkRandomizer>>> _randomizers;  // below it; looked up once
};

}  // namespace QARVO::Dunrail
