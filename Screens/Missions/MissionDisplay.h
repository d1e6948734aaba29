#pragma once

#include "Engine/Event.h"
#include "Engine/SceneObject.h"

#include <memory>
#include <string>

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

namespace Meta {
struct MissionEntry;
}
class NotEnoughCurrencySystem;
class ProgressBar;

/// One mission: what is to be done, how far it is, and a way around it for coins.
class MissionDisplay final : public Engine::Component {
public:
    using Mission = std::shared_ptr<Meta::MissionEntry>;

    void InitializeDisplay(const Mission& mission);
    void PurchaseMissionComplete();  // for its button

protected:
    void OnEnabled() override;
    void OnDisabled() override { _progress.End(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionDisplay>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _missionDescription;
    std::string _missionTargetColor;
    Engine::Ref<ProgressBar> _missionProgressBar;
    Engine::Ref<Engine::TextLabel> _missionProgressText;
    Engine::Ref<Engine::SceneObject> _inProgressGroup;
    Engine::Ref<Engine::SceneObject> _completedGroup;
    Engine::Ref<Engine::TextLabel> _missionCompletePriceDisplay;
    Engine::Ref<Common::EventChannel> _missionSkipped;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    Mission _activeMission;
    Engine::Subscription _progress;
};

}  // namespace QARVO::Dunrail
