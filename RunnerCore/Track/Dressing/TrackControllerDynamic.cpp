/*
 * Chooses the look of three lanes from the shadow of the piece, the shadows of its neighbours and
 * the asset type placed in each lane. OnEnabled subscribes to the placers, and their spawn events
 * fill in the tracks. Refresh does nothing until all three tracks are there, so it has to be
 * called after that.
 */
#include "RunnerCore/Track/Dressing/TrackControllerDynamic.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Dressing/ChunkAssetPlacer.h"

#include <algorithm>

namespace QARVO::Dunrail {

void TrackControllerDynamic::OnEnabled() {
    const std::array placers{_leftLane, _middleLane, _rightLane};
    for (std::size_t i = 0; i < _lanes.size(); ++i) {
        Lane& lane = _lanes[i];
        lane.placer = placers[i];
        // The handler keeps a reference to this element, which stays in place because _lanes is a
        // member array. A lane without a placer gets no track, and IsDoneInitializing then stays
        // false.
        if (lane.placer)
            lane.listening = lane.placer->OnAssetSpawned.Subscribe(
                {this, [&lane] { lane.track = lane.placer->Object().Find<ThemedTrack>(Engine::Scope::WholeTree); }});
    }
}

// Clears tracks and subscriptions together, so once enabled again the piece waits for new spawn
// events.
void TrackControllerDynamic::OnDisabled() { _lanes = {}; }

bool TrackControllerDynamic::IsDoneInitializing() const {
    return std::all_of(_lanes.begin(), _lanes.end(), [](const Lane& lane) { return static_cast<bool>(lane.track); });
}

void TrackControllerDynamic::Refresh(bool previousHasShadow, bool nextHasShadow) {
    if (!IsDoneInitializing())
        return;
    // This hides the ground as well; a lane that only lacks rails gets a Ground look below.
    if (!HasTracks())
        return SetAll(TrackType::Invisible);
    for (const Lane& lane : _lanes)
        lane.track->SetType(
            GetTrackType(HasShadow(), previousHasShadow, nextHasShadow, ShowTracks(lane.placer->AssetType())));
}

bool TrackControllerDynamic::ShowTracks(const Engine::Ref<ThemedAssetType>& placed) const {
    return Common::AreSame(placed, _trackedAssetType);
}

void TrackControllerDynamic::SetAll(TrackType type) {
    for (const Lane& lane : _lanes)
        if (lane.track)
            lane.track->SetType(type);
}

TrackType TrackControllerDynamic::GetTrackType(bool hasShadow, bool previousHasShadow, bool nextHasShadow,
                                               bool showTracks) {
    if (!hasShadow)
        return showTracks ? TrackType::TrackNormal : TrackType::GroundNormal;
    if (previousHasShadow && nextHasShadow)
        return showTracks ? TrackType::TrackShadow : TrackType::GroundShadow;
    // Three shaded pieces between unshaded ones become Start, Shadow and End; a single one becomes
    // StartEnd.
    if (previousHasShadow)
        return showTracks ? TrackType::TrackShadowEnd : TrackType::GroundShadowEnd;
    if (nextHasShadow)
        return showTracks ? TrackType::TrackShadowStart : TrackType::GroundShadowStart;
    return showTracks ? TrackType::TrackShadowStartEnd : TrackType::GroundShadowStartEnd;
}

void Describe(Engine::TypeBuilder<TrackControllerDynamic>& type) {
    type.Base<TrackController>()
        .Field<&TrackControllerDynamic::_leftLane>()
        .Field<&TrackControllerDynamic::_middleLane>()
        .Field<&TrackControllerDynamic::_rightLane>()
        .Field<&TrackControllerDynamic::_trackedAssetType>();
}
static const Engine::Described<TrackControllerDynamic> trackControllerDynamic;

}  // namespace QARVO::Dunrail
