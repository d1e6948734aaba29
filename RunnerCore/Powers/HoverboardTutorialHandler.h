#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Shows the hint for hoverboards that game data asks for: one that must be followed, or one that may.
/// Nothing uses it yet: the hint is a Lesson.
class HoverboardTutorialHandler final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<HoverboardTutorialHandler>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _forcedTutorialElement;
    Engine::Ref<Engine::SceneObject> _regularTutorialElement;
};

}  // namespace QARVO::Dunrail
