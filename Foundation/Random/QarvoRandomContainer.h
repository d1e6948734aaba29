#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Random/QarvoRandom.h"

#include <memory>

namespace QARVO::Dunrail {

/// A random source that designers give to several components. It doesn't follow the seed of the run.
class QarvoRandomContainer final : public Engine::DataObject {
public:
    QarvoRandom& Random() { return *SharedRandom(); }
    const std::shared_ptr<QarvoRandom>& SharedRandom() {  // for those who may outlive the container
        if (!_random)
            _random = std::make_shared<QarvoRandom>();
        return _random;
    }
    int RandomLaneNumber() { return Random().Range(-1, 2); }  // -1, 0 or 1

private:
    std::shared_ptr<QarvoRandom> _random;  // made at first use
};

}  // namespace QARVO::Dunrail
