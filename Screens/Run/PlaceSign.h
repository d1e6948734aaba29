#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <string>

namespace QARVO::Common {
class EventChannelString;
}

namespace QARVO::Dunrail {

class FadingText;

/// Says for a moment which place the runner has reached, for him to tell of.
class PlaceSign final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _hearing.End(); }

private:
    friend void Describe(Engine::TypeBuilder<PlaceSign>& type);
    void Show(const std::string& name);

    // Set in content.
    Engine::Ref<Common::EventChannelString> _placeReached;  // carries the key of its name
    Engine::Ref<FadingText> _fadingText;
    float _seconds = 2.0f;  // before it fades

    Engine::Subscription _hearing;
};

}  // namespace QARVO::Dunrail
