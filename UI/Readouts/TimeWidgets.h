#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "UI/Readouts/UIHelper.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;

/// Shows a time that its owner tells it, again and again: it doesn't count by itself.
class UITimeIndicator final : public Engine::Component {
public:
    void SetTargetTime(Engine::DateTime endTime);  // shows how long it is until then
    void SetTimeSpan(Engine::TimeSpan span);
    void SetColor(Engine::Color background);
    void SetColor(Engine::Color background, Engine::Color text);
    void SetColor(std::string_view backgroundRGB,
                  std::string_view textRGB);  // changes nothing if one is no colour

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<UITimeIndicator>& type);
    std::string Text() const;

    // Set in content.
    Engine::Ref<Engine::Image> _backgroundImage;
    Engine::Ref<Engine::TextLabel> _textField;
    Engine::Ref<BaseLocalized> _localizedText;  // in place of the text field
    std::string _prefixKey;
    std::vector<Engine::Ref<Engine::Image>> _clockImages;  // in the text's colour

    Engine::TimeSpan _lastTimeSpan = UIHelper::NoTime;
    std::string _lastTimeText;
    Engine::Subscription _loaded;
};

/// Counts down to a moment by itself.
class UITimeUpdater final : public Engine::Component {
public:
    Engine::Event<> OnTimeExpired;  // once, when less than a second is left
    bool UpdateTimer = false;       // it counts

    void Init(Engine::DateTime endTime, bool showBackground, std::string textKey, bool updateTimer);
    void SetTimeSpan(Engine::TimeSpan span);
    std::string UpdateTextTime() const;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<UITimeUpdater>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _backgroundImage;
    Engine::Ref<BaseLocalized> _timerText;

    std::string _textKey;  // of a sentence with the time in it; empty: the time alone
    Engine::DateTime _endTime;
    Engine::TimeSpan _lastTimeSpan = UIHelper::NoTime;
    std::string _timeText;
};

}  // namespace QARVO::Dunrail
