// Stand-in: shows nothing of its own; keeps its flags, and brings a revived runner back to life.
#pragma once

#include "Engine/Component.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class CharacterStumble;
class ModelAttachPointType;
class ThemeConfig;
struct Hoverboard;

/// Turns what the runner does into what he looks like.
class CharacterGraphicsController final : public Engine::Component {
public:
    void AssignCharacterAndLoadBoard() {}
    void SetTheme(const Engine::Ref<ThemeConfig>& /*theme*/) {}
    void PrepareForRun(const Hoverboard* /*selectedHoverboard*/) {}
    void OnStartRun() {}
    void OnReset() {}
    void PauseAnimator() {}
    void UnpauseAnimator() {}
    /// Of the model: the hand, the head.
    Engine::Ref<Engine::Transform> GetAttachPoint(const Engine::Ref<ModelAttachPointType>& type) const;

    bool PogostickActive = false;
    bool JetpackActive = false;
    bool HoverboardActive = false;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterGraphicsController>& type);
    void HandleRevived();

    // Set in content.
    Engine::Ref<CharacterStumble> _stumble;
    Engine::Ref<Common::EventChannel> _reviveEventChannel;
};

}  // namespace QARVO::Dunrail
