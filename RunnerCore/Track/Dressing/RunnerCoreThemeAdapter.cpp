/*
 * Picks random pieces to stand beside the track from those a theme offers, and holds back the ones
 * that carry a config until a set distance is reached. The constructor flattens the theme's
 * templates into one list of spawn states. GetBoundaryAsset filters that list and writes the next
 * allowed distance into the state it picks, while ResetSpawnStates sets these distances anew for a
 * run.
 */
#include "RunnerCore/Track/Dressing/RunnerCoreThemeAdapter.h"

#include "Components/Pools/SpawnPool.h"
#include "Foundation/Random/QarvoRandom.h"

namespace QARVO::Dunrail {

RunnerCoreThemeAdapter::RunnerCoreThemeAdapter(Theme& theme) : _theme(theme) {
    for (const Theme::ResolvedEntry& entry : theme.Entries())
        if (auto* slot = dynamic_cast<BoundarySlotAssetType*>(entry.Type.Get()))
            for (const auto& asset : entry.Templates)
                _boundaryAssets.push_back({slot, asset, asset->Object().Find<BoundaryAssetConfig>()});
}

RunnerCoreThemeAdapter::BoundaryAssetResult RunnerCoreThemeAdapter::GetBoundaryAsset(ChunkBoundarySlot::SideType side,
                                                                                     int maxDepth, int currentDistance,
                                                                                     QarvoRandom& random) {
    // The cache holds pointers into _boundaryAssets; they stay valid because that vector grows
    // only in the constructor.
    auto& available = _availableBoundaryAssetCache;
    available.clear();
    for (BoundaryAssetSpawnState& state : _boundaryAssets)
        if (state.Slot->Side == side && state.Slot->CellDepth <= maxDepth && state.MayStandAt(currentDistance))
            available.push_back(&state);
    if (available.empty())
        return {};

    BoundaryAssetSpawnState& picked = *random.RandomElement(available);
    // Only the picked template starts a cooldown, not its whole slot. Picked at 500 with a
    // SpawnCooldown of 200 and a jitter draw of 30, it may stand again from 730 on.
    if (picked.Config)
        picked.NextSpawn =
            currentDistance + picked.Config->SpawnCooldown + random.Range(0, picked.Config->SpawnCooldownJitter);
    return {picked.Slot, picked.Template};
}

void RunnerCoreThemeAdapter::ResetSpawnStates(QarvoRandom& random) {
    for (BoundaryAssetSpawnState& state : _boundaryAssets)
        if (state.Config)
            state.NextSpawn = state.Config->FirstSpawn + random.Range(0, state.Config->FirstSpawnJitter);
}

void RunnerCoreThemeAdapter::SetBlockPreloadAmounts(Components::SpawnPool& pool) const {
    for (const Theme::ResolvedEntry& entry : _theme->Entries())
        for (const auto& asset : entry.Templates)
            pool.GetTemplatePool(asset->Object()).preloadAmount = entry.Type->PreloadAmount();
}

}  // namespace QARVO::Dunrail
