#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class UITimeIndicator;

/// How much of the multiplier belongs to an event, and for how long: else it would seem to fall when that is
/// over.
class BonusOfToday final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<BonusOfToday>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<AddedMultiplierWidget> _bonus;
    Engine::Ref<UITimeIndicator> _time;

    Engine::Subscription _multiplier;
    Engine::DateTime _end;
};

}  // namespace QARVO::Dunrail
