#pragma once

#include "Engine/Component.h"
#include "Engine/Platform/DateTime.h"

#include <string>

namespace QARVO::Dunrail {

class BaseLocalized;
class UITimeIndicator;

/// Explains something until the next key at the latest. Enter and Escape mean nothing else then: they neither open it
/// again nor leave the page.
class PassingTip : public Engine::Component {
public:
    virtual void Hide();

protected:
    void OnUpdate() override;
};
void Describe(Engine::TypeBuilder<PassingTip>& type);

/// Points at a part of a screen and says something about it, until the next touch.
class BaseTooltip : public PassingTip {
public:
    /// With `reparent` it moves along with what it points at.
    virtual void ShowTooltipFor(const Engine::Ref<Engine::Transform>& referenceElement, std::string localizationKey,
                                bool reparent);
    void Hide() override;
    virtual std::string GetLocalizedText() const;

protected:
    void OnUpdate() override;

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
