/*
 * Tells each ground piece of a chunk whether the pieces before and after it lie in shadow. Prepare
 * stores a piece's own flags, and the handler's refresh methods read them from its neighbours, so
 * neighbours must be prepared before a refresh.
 */
#include "RunnerCore/Track/Dressing/TrackController.h"

#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

void TrackController::Prepare(bool hasTracks, bool hasShadow) {
    _hasTracksNow = hasTracks;
    _hasShadowNow = hasShadow;
}
float TrackController::Position() const { return GetTransform().LocalPosition().z; }
float TrackController::Depth() const { return static_cast<float>(_cellDepth) * WorldConstants::CellDepth; }

void ChunkTrackHandler::Refresh(const TrackController* previous, const TrackController* next) {
    for (int i = 0; i < std::ssize(_trackControllers); ++i)
        RefreshAtIndex(previous, next, i);
}

// The last piece is the only one that uses `next` from outside the chunk. If it is also the first,
// `previous` counts too.
void ChunkTrackHandler::RefreshLast(const TrackController* previous, const TrackController* next) {
    if (!_trackControllers.empty())
        RefreshAtIndex(previous, next, static_cast<int>(_trackControllers.size()) - 1);
}

void ChunkTrackHandler::RefreshAtIndex(const TrackController* previous, const TrackController* next, int index) {
    const auto i = static_cast<std::size_t>(index);
    // Neighbours inside the chunk replace the arguments. Of three pieces, index 0 keeps
    // `previous`, index 1 uses pieces 0 and 2, and index 2 keeps `next`.
    if (i > 0)
        previous = _trackControllers[i - 1].Get();
    if (i + 1 < _trackControllers.size())
        next = _trackControllers[i + 1].Get();
    _trackControllers[i]->Refresh(previous && previous->HasShadow(), next && next->HasShadow());
}

void Describe(Engine::TypeBuilder<TrackController>& type) {
    type.Base<DunrailEntity>().Field<&TrackController::_cellDepth>();
}
static const Engine::Described<TrackController> controller;

void Describe(Engine::TypeBuilder<TrackControllerStatic>& type) {
    type.Base<TrackController>()
        .Field<&TrackControllerStatic::_hasTracks>()
        .Field<&TrackControllerStatic::_hasShadow>();
}
static const Engine::Described<TrackControllerStatic> staticController;

// Content must list the pieces in their order along the chunk, since neighbours are found by index
// and not by position.
void Describe(Engine::TypeBuilder<ChunkTrackHandler>& type) {
    type.Base<Engine::Component>().Field<&ChunkTrackHandler::_trackControllers>();
}
static const Engine::Described<ChunkTrackHandler> handler;

}  // namespace QARVO::Dunrail
