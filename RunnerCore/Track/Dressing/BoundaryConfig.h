#pragma once

#include "Presentation/Theme/ThemedAsset.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"

#include <vector>

namespace QARVO::Dunrail {

/// How the ground looks beside one kind of boundary.
struct BoundaryTrackInfo {
    Engine::Ref<BoundarySlotAssetType> BoundaryType;
    bool SpawnTracks = true;
    bool ShowShadows = false;

    static const BoundaryTrackInfo Default;
};

enum class TransitionType { Entering = 0, Exiting = 1 };

/// What stands where one kind of boundary begins or ends: a portal, a gatepost.
struct BoundaryTransitionInfo {
    Engine::Ref<BoundarySlotAssetType> BoundaryType;
    Engine::Ref<ThemedAsset> AssetType;  // a template; none: nothing
    TransitionType Transition = TransitionType::Entering;
    float Probability = 1.0f;
    std::vector<Engine::Ref<BoundarySlotAssetType>> Exceptions;  // neighbours next to which it never stands

    static const BoundaryTransitionInfo Default;
};

/// The boundaries of one theme.
class BoundaryConfig final : public Engine::DataObject {
public:
    const BoundaryTrackInfo& GetTrackInfo(const Engine::Ref<BoundarySlotAssetType>& kind) const;
    const BoundaryTransitionInfo& GetTransitionInfo(const Engine::Ref<BoundarySlotAssetType>& kind,
                                                    TransitionType transition) const;

    // Set in content.
    std::vector<BoundaryTrackInfo> TrackInfos;
    std::vector<BoundaryTransitionInfo> TransitionInfo;
};

}  // namespace QARVO::Dunrail
