#pragma once

#include "Engine/Event.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: one part of the player's profile. It is kept in memory only, so being dirty has no consequence
/// yet.
class ModelBase {
public:
    ModelBase() = default;
    ModelBase(const ModelBase&) = delete;
    ModelBase& operator=(const ModelBase&) = delete;
    virtual ~ModelBase() = default;

    Engine::Signal<> OnChanged;

    bool IsDirty() const { return _dirty; }
    void MarkAsDirty() { _dirty = true; }  // saved next time, without telling anybody

protected:
    void NotifyChanges() {
        MarkAsDirty();
        OnChanged.Raise();
    }

private:
    bool _dirty = false;
};

}  // namespace QARVO::Dunrail::Meta
