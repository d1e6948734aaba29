#pragma once

#include "Foundation/Systems/NamedDataAsset.h"

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

/// What a frontal or corner hit on a thing does to the runner.
enum class ImpactType {
    Regular = 0,
    Soft = 1,  // a frontal hit makes him stumble instead of killing him
    Hard = 2,  // a clipped corner does not bounce him back to his lane
};

/// A kind of thing on the track: a train, a gate, the ground. A key, equal by name.
class EntityType final : public Common::KeyDataAsset {
public:
    ImpactType GetImpactType() const { return _impactType; }
    bool ShouldClearOnRevive() const { return _shouldClearOnRevive; }

private:
    friend void Describe(Engine::TypeBuilder<EntityType>& type);

    // Set in content.
    ImpactType _impactType = ImpactType::Regular;
    bool _shouldClearOnRevive = false;  // taken away around a runner who is revived
};

/// Whatever belongs to a kind of thing on the track.
struct IEntityProvider {
    virtual ~IEntityProvider() = default;
    virtual Engine::Ref<EntityType> GetEntityType() const = 0;  // may be none
};

}  // namespace QARVO::Dunrail
