#pragma once

#include "Engine/Component.h"
#include "GameData/Records/LiveEvents.h"
#include "Meta/ItemScoreMultiplierMap.h"

#include <string>
#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class StackedMultiplierListWidget;
class UIElementSpawner;
class UITimeIndicator;

/// What a runner or a board adds to the multiplier, as "+3". A tap may open the list of all that adds to it.
class AddedMultiplierWidget final : public Engine::Component {
public:
    using Multipliers = ItemScoreMultiplierMap::Multipliers;

    void SetItemMultipliers(const std::string& itemId, Meta::Data::TemporaryMultiplierType type);
    void SetMultipliers(const Multipliers& multipliers);
    void SetMultiplier(int value);
    void Hide();

    void ShowToolTip();  // for the button

private:
    friend void Describe(Engine::TypeBuilder<AddedMultiplierWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _visualRoot;  // none: it is always seen
    Engine::Ref<Engine::TextLabel> _multiplierText;
    std::string _multiplierFormat = "+{0}";
    int _minValueForDisplay = 1;
    Engine::Ref<StackedMultiplierListWidget> _tooltipObject;  // the list itself, or a template; may be none
    Engine::Ref<Engine::Transform> _tooltipParent;            // of copies; none: this object
    bool _instantiateTooltip = true;

    Multipliers _multipliers;
};

/// One thing that adds to the multiplier.
class ScoreMultiplierInfoWidget : public Engine::Component {
public:
    virtual void SetData(const AddedScoreMultiplier& multiplier);

private:
    friend void Describe(Engine::TypeBuilder<ScoreMultiplierInfoWidget>& type);
    Engine::Ref<AddedMultiplierWidget> _multiplier;  // set in content
};
void Describe(Engine::TypeBuilder<ScoreMultiplierInfoWidget>& type);

/// A live event that does: its name, and how long it will.
class EventScoreMultiplierWidget final : public ScoreMultiplierInfoWidget {
public:
    void SetData(const AddedScoreMultiplier& multiplier) override;

private:
    friend void Describe(Engine::TypeBuilder<EventScoreMultiplierWidget>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _eventNameLabel;
    Engine::Ref<UITimeIndicator> _timeIndicator;
};

/// All that adds to the multiplier of a runner or a board, one below the other.
class StackedMultiplierListWidget final : public Engine::Component {
public:
    void SetData(const ItemScoreMultiplierMap::Multipliers& multipliers);
    void Cleanup();

private:
    friend void Describe(Engine::TypeBuilder<StackedMultiplierListWidget>& type);
    const Engine::Ref<ScoreMultiplierInfoWidget>& TemplateFor(const AddedScoreMultiplier& multiplier) const;

    // Set in content.
    Engine::Ref<UIElementSpawner> _spawner;
    Engine::Ref<ScoreMultiplierInfoWidget> _baseTemplate;
    Engine::Ref<ScoreMultiplierInfoWidget> _eventTemplate;
    bool _deactivateOnEmpty = false;

    std::vector<Engine::Ref<ScoreMultiplierInfoWidget>> _instantiatedMultipliers;
};

}  // namespace QARVO::Dunrail
