#pragma once

#include "Foundation/Systems/DataAssetSystem.h"

namespace QARVO::Dunrail {

class GuardAndDogBehaviour;

/// Where the run finds those who chase the runner. None while the scene has none.
class EnemySystem final : public Common::DataAssetSystem {
public:
    Engine::Ref<Dunrail::GuardAndDogBehaviour> GuardAndDogBehaviour() const;

private:
    mutable Engine::Ref<Dunrail::GuardAndDogBehaviour> _guardAndDogBehaviour;  // looked up when somebody asks
};

}  // namespace QARVO::Dunrail
