#pragma once

#include "Engine/Component.h"
#include "Foundation/Systems/NamedDataAsset.h"

#include <vector>

namespace QARVO::Dunrail {

/// A kind of place on a model: the hand, the head, a jetpack's nozzle.
class ModelAttachPointType final : public Common::KeyDataAsset {};

struct ModelAttachPoint {
    Engine::Ref<ModelAttachPointType> Type;
    Engine::Ref<Engine::Transform> Transform;
};

/// Where things are fastened to a model, so that nobody needs to know its bones.
class ModelAttachPoints final : public Engine::Component {
public:
    Engine::Ref<Engine::Transform> GetAttachPoint(const Engine::Ref<ModelAttachPointType>& type) const;  // the first
    std::vector<Engine::Ref<Engine::Transform>> GetAttachPoints(const Engine::Ref<ModelAttachPointType>& type) const;

private:
    friend void Describe(Engine::TypeBuilder<ModelAttachPoints>& type);

    std::vector<ModelAttachPoint> _attachPoints;  // set in content
};

}  // namespace QARVO::Dunrail
