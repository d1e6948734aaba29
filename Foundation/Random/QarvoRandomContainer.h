#pragma once

#include "Engine/DataObject.h"
#include "Foundation/Random/QarvoRandom.h"

#include <optional>

namespace QARVO::Dunrail {

/// A random source that designers give to several components. It doesn't follow the seed of the run.
class QarvoRandomContainer final : public Engine::DataObject {
public:
    QarvoRandom& Random() { return _random ? *_random : _random.emplace(); }
    int RandomLaneNumber() { return Random().Range(-1, 2); }  // -1, 0 or 1

private:
    std::optional<QarvoRandom> _random;  // made at first use
};

}  // namespace QARVO::Dunrail
