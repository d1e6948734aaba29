#pragma once

#include "Engine/Component.h"

#include <string>
#include <vector>

namespace Engine {
class Camera;
class Image;
class Sprite;
class TextLabel;
class Transform;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;
class UITimeIndicator;

/// Writes an event's name in two lines, the last word in the second.
class DailyEventNameWidget final : public Engine::Component {
public:
    void SetEventText(const std::string& eventId);

    static std::string FirstPart(const std::string& name);  // a single word is both
    static std::string SecondPart(const std::string& name);

private:
    friend void Describe(Engine::TypeBuilder<DailyEventNameWidget>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _firstLabel;
    Engine::Ref<BaseLocalized> _secondLabel;
};

/// Tells what is special today. Each kind of day has a panel of its own.
class DailyEventPanel : public Engine::Component {
public:
    virtual void SetData(const std::string& eventId);
    /// With what its models are drawn. Comes before the data.
    virtual void SetRenderElements(const Engine::Ref<Engine::Camera>& /*renderCamera*/,
                                   const Engine::Ref<Engine::Transform>& /*modelsRoot*/) {}
    virtual void Cleanup() {}

    const std::string& EventId() const { return _eventId; }
    const Engine::Ref<UITimeIndicator>& TimeIndicator() const { return _timeIndicator; }  // may be none

protected:
    friend void Describe(Engine::TypeBuilder<DailyEventPanel>& type);
    virtual void SetEventName();
    virtual void SetDescriptionBoxTexts();  // for panels that have such a box
    virtual std::string GetHeadlineText() const;
    virtual std::string GetDescriptionText() const;

private:
    // Set in content.
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<DailyEventNameWidget> _eventName;
    Engine::Ref<BaseLocalized> _descriptionBoxTopText;  // these two may be none
    Engine::Ref<BaseLocalized> _descriptionBoxBottomText;

    std::string _eventId;
};
void Describe(Engine::TypeBuilder<DailyEventPanel>& type);

/// The most that boxes can hold today.
class TerrificTuesdayPanel final : public DailyEventPanel {
public:
    void SetData(const std::string& eventId) override;

private:
    friend void Describe(Engine::TypeBuilder<TerrificTuesdayPanel>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _mysteryJackpotText;
    Engine::Ref<Engine::TextLabel> _superMysteryJackpotText;
};

}  // namespace QARVO::Dunrail
