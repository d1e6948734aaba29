#pragma once

#include "Engine/Component.h"
#include "Engine/Platform/DateTime.h"

#include <string>

namespace QARVO::Dunrail {

class BaseLocalized;
class UITimeIndicator;

/// Points at a part of a screen and says something about it.
class BaseTooltip : public Engine::Component {
public:
    /// With `reparent` it moves along with what it points at.
    virtual void ShowTooltipFor(const Engine::Ref<Engine::Transform>& referenceElement, std::string localizationKey,
                                bool reparent);
    virtual void Hide();
    virtual std::string GetLocalizedText() const;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<BaseTooltip>& type);
    Engine::Ref<BaseLocalized> _tooltipText;  // set in content

    Engine::Ref<Engine::Transform> _originalParent;
    std::string _currentLocalizationKey;
};
void Describe(Engine::TypeBuilder<BaseTooltip>& type);

/// Can tell a time, too.
class TooltipText : public BaseTooltip {
public:
    void ShowTimeIndicator(Engine::TimeSpan span);
    void Hide() override;

private:
    friend void Describe(Engine::TypeBuilder<TooltipText>& type);
    Engine::Ref<UITimeIndicator> _timeIndicator;  // may be none
};
void Describe(Engine::TypeBuilder<TooltipText>& type);

}  // namespace QARVO::Dunrail
