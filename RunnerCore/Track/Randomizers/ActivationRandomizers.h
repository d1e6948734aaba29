#pragma once

#include "Engine/SceneObject.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

#include <vector>

namespace QARVO::Dunrail {

/// Shows its own object, or not.
class ActivationRandomizer final : public ChunkRandomizer {
public:
    void Initialize() override { Object().SetActive(false); }
    void ApplyRandomizer(QarvoRandom& random) override { Object().SetActive(random.Value() < _activationProbability); }

private:
    friend void Describe(Engine::TypeBuilder<ActivationRandomizer>& type);
    float _activationProbability = 0.5f;  // set in content
};

/// Shows one of several groups of objects.
class GroupActivationRandomizer final : public ChunkRandomizer {
public:
    struct Group {
        int Weight = 1;
        std::vector<Engine::Ref<Engine::SceneObject>> SceneObjects;
    };

    void Initialize() override { Show(nullptr); }
    void ApplyRandomizer(QarvoRandom& random) override { Show(random.WeightedElement(_groups)); }

private:
    friend void Describe(Engine::TypeBuilder<GroupActivationRandomizer>& type);
    void Show(const Group* shown);

    std::vector<Group> _groups;  // set in content
};

/// Shows one of its children, each as often as the others.
class RandomChildRandomizer final : public ChunkRandomizer {
public:
    void Initialize() override { ShowOnlyChild(GetTransform(), -1); }
    void ApplyRandomizer(QarvoRandom& random) override;

private:
    friend void Describe(Engine::TypeBuilder<RandomChildRandomizer>& type);
    float _activationProbability = 1.0f;  // set in content; of showing any
};

struct WeightedChild {
    Engine::Ref<Engine::SceneObject> SceneObject;
    int Weight = 0;
};

/// Shows one of the objects in its list, by their weights.
class WeightedChildRandomizer final : public ChunkRandomizer {
public:
    void Initialize() override { ShowOnlyChild(GetTransform(), -1); }
    void ApplyRandomizer(QarvoRandom& random) override;

private:
    friend void Describe(Engine::TypeBuilder<WeightedChildRandomizer>& type);

    // Set in content.
    float _activationProbability = 1.0f;  // of showing any
    std::vector<WeightedChild> _children;
};

}  // namespace QARVO::Dunrail
