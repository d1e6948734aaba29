#pragma once

#include "Engine/Event.h"
#include "Presentation/Theme/ThemedAssetType.h"
#include "RunnerCore/Track/Dressing/ThemedTrack.h"
#include "RunnerCore/Track/Dressing/TrackController.h"

#include <array>

namespace QARVO::Dunrail {

class ChunkAssetPlacer;

/// A piece whose lanes show rails and shadows as the boundaries beside it want.
class TrackControllerDynamic final : public TrackController {
public:
    void Refresh(bool previousHasShadow, bool nextHasShadow) override;

    static TrackType GetTrackType(bool hasShadow, bool previousHasShadow, bool nextHasShadow, bool showTracks);
    bool ShowTracks(const Engine::Ref<ThemedAssetType>& placed) const;
    void SetAll(TrackType type);
    bool IsDoneInitializing() const;  // the theme has dressed all three lanes

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TrackControllerDynamic>& type);
    struct Lane {
        Engine::Ref<ChunkAssetPlacer> placer;
        Engine::Ref<ThemedTrack> track;  // what the theme has put there
        Engine::Subscription listening;
    };

    // Set in content.
    Engine::Ref<ChunkAssetPlacer> _leftLane;
    Engine::Ref<ChunkAssetPlacer> _middleLane;
    Engine::Ref<ChunkAssetPlacer> _rightLane;
    Engine::Ref<ThemedAssetType> _trackedAssetType;  // the ground on which rails lie

    std::array<Lane, 3> _lanes;
};

}  // namespace QARVO::Dunrail
