#pragma once

#include "Presentation/Theme/ThemedAsset.h"

#include <vector>

namespace Engine {
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

/// How a piece of ground looks under one lane: with rails or without, and where a shadow lies on it.
enum class TrackType {
    Invisible = 0,
    TrackNormal,
    TrackShadow,
    TrackShadowStart,
    TrackShadowEnd,
    TrackShadowStartEnd,
    GroundNormal,
    GroundShadow,
    GroundShadowStart,
    GroundShadowEnd,
    GroundShadowStartEnd,
};

struct ThemedTrackConfiguration {
    Dunrail::TrackType TrackType = Dunrail::TrackType::Invisible;
    Engine::Ref<Engine::Mesh> Mesh;
    std::vector<Engine::Ref<Engine::Material>> Materials;
};

/// The ground of a theme under one lane.
class ThemedTrack final : public ThemedAsset {
public:
    void SetType(TrackType type);
    const ThemedTrackConfiguration* GetConfig(TrackType type) const;

private:
    friend void Describe(Engine::TypeBuilder<ThemedTrack>& type);

    // Set in content.
    std::vector<ThemedTrackConfiguration> _configurations;
    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Engine::Ref<Engine::MeshFilter> _meshFilter;
};

}  // namespace QARVO::Dunrail
