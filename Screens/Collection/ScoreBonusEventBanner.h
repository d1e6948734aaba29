#pragma once

#include "Engine/Platform/DateTime.h"
#include "Screens/Shop/PromotionPopup.h"

#include <string>

namespace QARVO::Dunrail {

class BaseLocalized;
class UITimeIndicator;

/// Tells on an offer to which live event it belongs, and how long that lasts.
class ScoreBonusEventBanner final : public PromotionPopupBanner {
public:
    void SetData(const Meta::Data::PromotionData& promotion) override;

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<ScoreBonusEventBanner>& type);

    // Set in content.
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<BaseLocalized> _eventNameLabel;
    Engine::Ref<BaseLocalized> _eventDescriptionLabel;
    std::string _defaultNameKey;  // for events without texts of their own
    std::string _defaultDescriptionKey;

    Engine::DateTime _end;
};

}  // namespace QARVO::Dunrail
