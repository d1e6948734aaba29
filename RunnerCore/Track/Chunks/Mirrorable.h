#pragma once

namespace QARVO::Dunrail {

/// Implemented by components that hold more than their place when a part of the track is mirrored.
struct IMirrorableCallback {
    virtual ~IMirrorableCallback() = default;
    virtual void MirrorCallback() = 0;
};

/// Implemented by components that cover more than one lane.
struct ICellMirrorable {
    virtual ~ICellMirrorable() = default;
    virtual int MirrorCellWidth() const = 0;
};

}  // namespace QARVO::Dunrail
