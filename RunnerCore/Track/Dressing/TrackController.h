#pragma once

#include "RunnerCore/Track/Entities/DunrailEntity.h"

#include <compare>

namespace QARVO::Dunrail {

/// One piece of the ground with its rails, under all three lanes.
///
/// A tunnel or a bridge casts a shadow on the pieces below it; where it begins and ends depends on the
/// neighbours of a piece.
class TrackController : public DunrailEntity {
public:
    void Enable() override {}  // the ground stays when a revive clears the track
    void Disable() override {}

    virtual void Prepare(bool hasTracks, bool hasShadow);
    // For pieces that come in several looks.
    virtual void UpdateVariant(const TrackController* /*previous*/, const TrackController* /*next*/) {}
    virtual void UpdateVariant(int /*variant*/) {}
    virtual void Refresh(bool /*previousHasShadow*/, bool /*nextHasShadow*/) {}

    bool HasTracks() const { return _hasTracksNow; }
    bool HasShadow() const { return _hasShadowNow; }
    float Position() const;  // along its chunk
    /// Orders pieces along their chunk.
    std::partial_ordering CompareTo(const TrackController& other) const { return Position() <=> other.Position(); }
    float Depth() const;

private:
    friend void Describe(Engine::TypeBuilder<TrackController>& type);

    int _cellDepth = 16;  // set in content

    bool _hasTracksNow = false;
    bool _hasShadowNow = false;
};

/// A piece that is always the same, whatever stands beside the track.
class TrackControllerStatic final : public TrackController {
public:
    void Prepare(bool, bool) override { TrackController::Prepare(_hasTracks, _hasShadow); }

private:
    friend void Describe(Engine::TypeBuilder<TrackControllerStatic>& type);

    // Set in content.
    bool _hasTracks = true;
    bool _hasShadow = false;
};

/// Tells the track pieces of a chunk of their neighbours' shadows.
class ChunkTrackHandler final : public Engine::Component {
public:
    // The neighbours of the first and last piece lie in other chunks; none: no shadow.
    void Refresh(const TrackController* previous, const TrackController* next);
    void RefreshLast(const TrackController* previous, const TrackController* next);
    void RefreshAtIndex(const TrackController* previous, const TrackController* next, int index);

private:
    friend void Describe(Engine::TypeBuilder<ChunkTrackHandler>& type);
    std::vector<Engine::Ref<TrackController>> _trackControllers;  // set in content
};

}  // namespace QARVO::Dunrail
