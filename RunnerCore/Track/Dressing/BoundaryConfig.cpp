/*
 * Answers how a theme treats one kind of boundary: the ground beside it, and what stands where it
 * begins or ends. Both lookups scan their list from the front and return a reference, either into
 * the config's own list or to a shared default, so callers need no null check.
 */
#include "RunnerCore/Track/Dressing/BoundaryConfig.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

const BoundaryTrackInfo BoundaryTrackInfo::Default;
const BoundaryTransitionInfo BoundaryTransitionInfo::Default;

const BoundaryTrackInfo& BoundaryConfig::GetTrackInfo(const Engine::Ref<BoundarySlotAssetType>& kind) const {
    // The first match wins, so a second entry for the same kind has no effect. The reference is
    // good only until TrackInfos changes.
    for (const BoundaryTrackInfo& info : TrackInfos)
        if (Common::AreSame(info.BoundaryType, kind))
            return info;
    return BoundaryTrackInfo::Default;
}

const BoundaryTransitionInfo& BoundaryConfig::GetTransitionInfo(const Engine::Ref<BoundarySlotAssetType>& kind,
                                                                TransitionType transition) const {
    // Each direction needs its own entry. A kind listed only as Entering gets the default on
    // Exiting, which has no AssetType.
    for (const BoundaryTransitionInfo& info : TransitionInfo)
        if (info.Transition == transition && Common::AreSame(info.BoundaryType, kind))
            return info;
    return BoundaryTransitionInfo::Default;
}

static void Describe(Engine::TypeBuilder<BoundaryTrackInfo>& type) {
    type.Field<&BoundaryTrackInfo::BoundaryType>()
        .Field<&BoundaryTrackInfo::SpawnTracks>()
        .Field<&BoundaryTrackInfo::ShowShadows>();
}
static const Engine::Described<BoundaryTrackInfo> trackInfo;

static void Describe(Engine::TypeBuilder<BoundaryTransitionInfo>& type) {
    type.Field<&BoundaryTransitionInfo::BoundaryType>()
        .Field<&BoundaryTransitionInfo::AssetType>()
        .Field<&BoundaryTransitionInfo::Transition>()
        .Field<&BoundaryTransitionInfo::Probability>()
        .Field<&BoundaryTransitionInfo::Exceptions>();
}
static const Engine::Described<BoundaryTransitionInfo> transitionInfo;

static void Describe(Engine::TypeBuilder<BoundaryConfig>& type) {
    type.Base<Engine::DataObject>().Field<&BoundaryConfig::TrackInfos>().Field<&BoundaryConfig::TransitionInfo>();
}
static const Engine::Described<BoundaryConfig> config;

}  // namespace QARVO::Dunrail
