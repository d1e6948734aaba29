/*
 * Gives a ground piece the look of a requested track type by swapping the mesh and materials on
 * its filter and renderer. SetType switches the object on or off and then looks the type up in the
 * configurations from content.
 */
#include "RunnerCore/Track/Dressing/ThemedTrack.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Dunrail {

const ThemedTrackConfiguration* ThemedTrack::GetConfig(TrackType type) const {
    const auto found = std::find_if(_configurations.begin(), _configurations.end(),
                                    [&](const auto& each) { return each.TrackType == type; });
    // The pointer refers to an element of _configurations. If two entries share a type, the first
    // one wins.
    return found == _configurations.end() ? nullptr : &*found;
}

void ThemedTrack::SetType(TrackType type) {
    // Done before the lookup, so a piece once hidden by Invisible shows again with the next
    // visible type.
    Object().SetActive(type != TrackType::Invisible);
    if (type == TrackType::Invisible)
        return;
    if (const ThemedTrackConfiguration* config = GetConfig(type)) {
        _meshRenderer->SetMaterials(config->Materials);
        _meshFilter->SetMesh(config->Mesh);
    } else {
        // The piece is active by now and keeps the mesh and materials it had before.
        Engine::LogError(Engine::Format("No track config found for {0}", type));
    }
}

static void Describe(Engine::TypeBuilder<ThemedTrackConfiguration>& type) {
    type.Field<&ThemedTrackConfiguration::TrackType>()
        .Field<&ThemedTrackConfiguration::Mesh>()
        .Field<&ThemedTrackConfiguration::Materials>();
}
static const Engine::Described<ThemedTrackConfiguration> configuration;

void Describe(Engine::TypeBuilder<ThemedTrack>& type) {
    type.Base<ThemedAsset>()
        .Field<&ThemedTrack::_configurations>()
        .Field<&ThemedTrack::_meshRenderer>()
        .Field<&ThemedTrack::_meshFilter>();
}
static const Engine::Described<ThemedTrack> track;

}  // namespace QARVO::Dunrail
