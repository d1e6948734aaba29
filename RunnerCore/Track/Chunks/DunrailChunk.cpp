/*
 * Adds rails, entities and boundary transitions to the plain chunk. Preparing stores the theme and
 * gives each track the look that belongs to the left boundary beside it; once the graphics are
 * there, the tracks are refreshed with their neighbours at both ends. The last track also depends
 * on the next chunk, so it is refreshed again when that one is assigned and when it is prepared.
 * As boundaries appear, a change of type on the left can bring transition assets, and the last
 * type is handed on from chunk to chunk.
 */
#include "RunnerCore/Track/Chunks/DunrailChunk.h"

#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Dressing/BoundaryConfig.h"
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"
#include "RunnerCore/Track/Dressing/TrackController.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Common::AreSame;
using Engine::Ref;
using Engine::Scope;

void DunrailChunk::OnCreated() {
    // The base goes first: it initializes the renderer and sets Depth, against which
    // GetBoundaryInfoAt checks.
    Chunk::OnCreated();
    _entities = Object().FindAll<DunrailEntity>(Scope::WholeTree);
    if (GetChunkBlockRenderer())
        GetChunkBlockRenderer()->BoundarySpawned.Add({this, &DunrailChunk::OnBoundarySpawned});
    if (Tracks.empty())
        ComputeTracks();
    if (!Tracks.empty() && !_trackHandler)
        Engine::LogWarning("Track handler is null for chunk " + Name());
    NextChunkAssigned.Add({this, &DunrailChunk::RefreshFinalTrack});
    OnGraphicsSpawned.Add({this, &DunrailChunk::OnDressed});
}

void DunrailChunk::ComputeTracks() {
    Tracks = Object().FindAll<TrackController>(Scope::WholeTree);
    if (!Tracks.empty())
        Engine::LogWarning("There are no tracks defined in " + Name() +
                           ". Computing in runtime (We don't want this!!)");
    std::stable_sort(Tracks.begin(), Tracks.end(), [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    // The first track keeps its place and each later one begins where the one before it ends:
    // tracks of 40, 40 and 20 from 0 on come to lie at 0, 40 and 80.
    for (std::size_t i = 1; i < Tracks.size(); ++i)
        Tracks[i]->GetTransform().SetLocalPosition({0.0f, 0.0f, Tracks[i - 1]->Position() + Tracks[i - 1]->Depth()});
}

void DunrailChunk::Prepare(const QarvoRandom& random, const Ref<Dunrail::ThemeConfig>& themeConfig,
                           const Ref<SectionConfig>& owningSection) {
    // A copy that is used again still carries these from its last use. The theme must be in place
    // before the loop over the tracks, as GetBoundaryInfoAt reads it.
    _graphicsSpawned = false;
    _lastBoundaryType = {};
    _themeConfig = themeConfig;
    OwningSection = owningSection;
    for (const auto& track : Tracks) {
        const BoundaryTrackInfo& info = GetBoundaryInfoAt(track->Position());
        track->Prepare(info.SpawnTracks, info.ShowShadows);
    }
    // The chunk before borders on the first track of this one, which has only now been prepared.
    if (auto* previous = dynamic_cast<DunrailChunk*>(Previous.Get()))
        previous->RefreshFinalTrack();
    Chunk::Prepare(random);
}

const BoundaryTrackInfo& DunrailChunk::GetBoundaryInfoAt(float depth) const {
    const int cell = Engine::FloorToInt(depth / WorldConstants::CellDepth);
    if (depth < 0.0f || depth > Depth || !_themeConfig || !_themeConfig->Boundaries)
        return BoundaryTrackInfo::Default;
    const auto& streaks = Info().BoundaryStreaks;
    // Searches from the back for the last left streak that begins at or before the cell: with
    // starts at 0, 8 and 20, cell 10 gives the one at 8. This relies on the left streaks being
    // stored in order of z.
    const auto streak = std::find_if(streaks.rbegin(), streaks.rend(), [&](const BoundarySlotStreak& each) {
        return each.Side == ChunkBoundarySlot::SideType::Left && each.StartOffset.z <= cell;
    });
    if (streak == streaks.rend())
        return BoundaryTrackInfo::Default;
    return _themeConfig->Boundaries->GetTrackInfo(streak->Constraint ? streak->Constraint
                                                                     : GetChunkBlockRenderer()->Constraints.Left);
}

void DunrailChunk::OnDressed() {
    _graphicsSpawned = true;
    RefreshTracks();
}

// Without tracks the second index is -1, and GetNextTrackController goes straight to the next
// chunk.
void DunrailChunk::RefreshTracks() {
    if (_trackHandler)
        _trackHandler->Refresh(GetPreviousTrackController(0),
                               GetNextTrackController(static_cast<int>(Tracks.size()) - 1));
}

void DunrailChunk::RefreshFinalTrack() {
    if (_trackHandler)
        _trackHandler->RefreshLast(GetPreviousTrackController(0),
                                   GetNextTrackController(static_cast<int>(Tracks.size()) - 1));
}

const DunrailChunk* DunrailChunk::Neighbour(const Ref<Chunk>& chunk) const {
    const auto* neighbour = dynamic_cast<const DunrailChunk*>(chunk.Get());
    // A chunk without tracks counts as no neighbour, so the callers can take the front or back of
    // its list without a check.
    return neighbour && !neighbour->Tracks.empty() ? neighbour : nullptr;
}

TrackController* DunrailChunk::GetPreviousTrackController(int index) const {
    if (index > 0)
        return Tracks[index - 1].Get();
    const DunrailChunk* const previous = Neighbour(Previous);
    return previous ? previous->Tracks.back().Get() : nullptr;
}

TrackController* DunrailChunk::GetNextTrackController(int index) const {
    if (index + 1 < std::ssize(Tracks))
        return Tracks[index + 1].Get();
    const DunrailChunk* const next = Neighbour(Next());
    return next ? next->Tracks.front().Get() : nullptr;
}

std::partial_ordering DunrailChunk::CompareTo(const DunrailChunk& other) const {
    // The operands are swapped, so a chunk at z = 300 sorts before one at 100.
    return other.GetTransform().Position().z <=> GetTransform().Position().z;
}

void DunrailChunk::Spawn() {
    // Shown first, or no entity below it would be active in the tree. The event comes before the
    // loop, so an entity that a listener hides is not spawned.
    Object().SetActive(true);
    OnSpawned.Raise(*this);
    for (const auto& entity : _entities)
        if (entity && entity->Object().IsActiveInTree())
            entity->Spawn();
}

void DunrailChunk::Despawn() {
    OnDespawned.Raise(*this);
    for (const auto& entity : _entities)
        if (entity)
            entity->Despawn();
    // A pass of its own, so that no entity is enabled before all of them have been despawned.
    for (const auto& entity : _entities)
        if (entity)
            entity->Enable();
    Object().SetActive(false);
}

void DunrailChunk::OnBoundarySpawned(Ref<BoundarySlotAssetType> kind, Engine::Vec3 position) {
    if (kind->Side == ChunkBoundarySlot::SideType::Right)
        return;
    // The first left boundary of a chunk is compared with the last one of the chunk before, so a
    // change right at the seam is noticed too.
    if (const auto* previous = dynamic_cast<const DunrailChunk*>(Previous.Get()); previous && !_lastBoundaryType)
        _lastBoundaryType = previous->LastBoundaryType();
    if (!AreSame(kind, _lastBoundaryType) && _themeConfig && _themeConfig->Boundaries) {
        const BoundaryConfig& boundaries = *_themeConfig->Boundaries;
        // Going from a fence to a wall asks for the wall's entering asset, with the fence checked
        // against its exceptions, and for the fence's exiting asset, with the wall checked. Each
        // is decided on its own, so both, one or neither may appear.
        SpawnTransition(boundaries.GetTransitionInfo(kind, TransitionType::Entering), _lastBoundaryType, position);
        SpawnTransition(boundaries.GetTransitionInfo(_lastBoundaryType, TransitionType::Exiting), kind, position);
    }
    _lastBoundaryType = kind;
}

void DunrailChunk::SpawnTransition(const BoundaryTransitionInfo& info, const Ref<BoundarySlotAssetType>& neighbour,
                                   Engine::Vec3 position) {
    const auto isNeighbour = [&](const auto& exception) { return AreSame(exception, neighbour); };
    if (!info.AssetType || std::any_of(info.Exceptions.begin(), info.Exceptions.end(), isNeighbour))
        return;
    // Draws from the chunk's own source, and only when nothing above has ruled the asset out. A
    // probability of 0.25 lets a draw of 0.1 through, but not one of 0.4.
    if (Random.Range(0.0f, 1.0f) < info.Probability)
        GetChunkBlockRenderer()->SpawnAsset(*info.AssetType, position, GetTransform());
}

void Describe(Engine::TypeBuilder<DunrailChunk>& type) {
    type.Base<Chunk>().Field<&DunrailChunk::Tracks>().Field<&DunrailChunk::_trackHandler>();
}
static const Engine::Described<DunrailChunk> dunrailChunk;

}  // namespace QARVO::Dunrail
