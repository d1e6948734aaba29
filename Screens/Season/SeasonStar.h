#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class Camera;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
class SeasonHunt;
}
class RewardItemWidget;

/// What a season is played for: the next of its special prizes, then its last one, and how many tokens lead there.
class SeasonStar final : public Engine::Component {
public:
    Engine::Event<int> OnClick;  // the step that brings it

    void Show(const Meta::SeasonHunt& season, const Engine::Ref<Engine::Camera>& renderCamera,
              const Engine::Ref<Engine::Transform>& modelRoot);

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonStar>& type);
    void Click();

    // Set in content.
    Engine::Ref<RewardItemWidget> _prize;
    Engine::Ref<Engine::TextLabel> _tokens;

    int _tier = -1;  // that is shown
};

}  // namespace QARVO::Dunrail
