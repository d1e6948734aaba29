#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Is there only after some runs, so that a newcomer meets one thing after the other. At its first sight it pops up.
class LaterTile final : public Engine::Component {
protected:
    void OnEnabled() override;  // also when somebody else switches it on

private:
    friend void Describe(Engine::TypeBuilder<LaterTile>& type);
    int _afterRuns = 1;  // set in content
};

}  // namespace QARVO::Dunrail
