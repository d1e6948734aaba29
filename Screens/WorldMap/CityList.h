/*
 * Declares the city list and its entries. CityList copies one CityListButton per city and hands
 * each its city through Build; afterwards it calls Refresh when ownership, selection or the
 * featured city changes, and SetFocusedState when the focus moves. The highlight is thus
 * independent of the ownership look.
 */
#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "Screens/WorldMap/WorldMapRecords.h"

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

class BaseLocalized;
class CityButtonColorConfig;
class MapConfig;
class QARVOButton;
class Slice;
class ToggleButton;

/// A city in the list beside the globe.
class CityListButton final : public Engine::Component {
public:
    void Build(std::shared_ptr<Meta::MapCity> mapCity, bool isFeatured, bool isCurrentSelected);
    // Needs MapCity, so Build has to come first.
    void Refresh(bool isFeatured, bool isCurrentSelected);
    void SetFocusedState(bool state);
    const Engine::Ref<QARVOButton>& QarvoButton() const { return _qarvoButton; }
    // Replaced by CityList when the active cities change, so read it afresh instead of keeping a
    // copy.
    std::shared_ptr<Meta::MapCity> MapCity;

private:
    friend void Describe(Engine::TypeBuilder<CityListButton>& type);

    // Set in content.
    Engine::Ref<CityButtonColorConfig> _colorConfig;
    std::vector<Engine::Ref<Engine::SceneObject>> _focusedElements;
    // Elements by state; several states can apply at once.
    std::vector<MapCityStateHelper> _stateElements;
    Engine::Ref<BaseLocalized> _nameLabel;
    Engine::Ref<QARVOButton> _qarvoButton;
};

/// All cities in a list that slides in from the side: what is open now comes first.
class CityList final : public Engine::Component {
public:
    // Also writes the shared flag; immediate skips the slide.
    void SetShownState(bool isShown, bool immediate);
    void RefreshButtons();
    // Not part of RefreshButtons: a change of ownership alone doesn't move entries.
    void SortButtons();
    void DownSizeScrollAreaIfNeeded(bool disableScrollingIfDownsized);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CityList>& type);
    void Initialize();
    void PrepareShow();
    void PrepareHide();
    void AddButtons();
    void RenewCities();
    void HandleFocused(MapCityDataEventVariable::City city);
    Engine::Routine Slide(Engine::Vec3 target, bool staysShown);

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<MapConfig> _mapConfig;
    // Shared flag, which other code may set to move the list.
    Engine::Ref<Common::BoolVariable> _isCityListShown;
    Engine::Ref<MapCityDataEventVariable> _mapCityFocused;
    Engine::Ref<Engine::RectTransform> _panel;
    Engine::Ref<Engine::RectTransform> _scrollFrame;
    Engine::Ref<Engine::RectTransform> _scrollViewArea;
    Engine::Ref<Engine::ScrollView> _scrollRectComponent;
    Engine::Ref<Engine::RectTransform> _scrollViewContent;
    Engine::Ref<Engine::Transform> _onScreenTargetPosition;
    Engine::Ref<Engine::Transform> _offScreenTargetPosition;
    Engine::Ref<ToggleButton> _openCloseToggleButton;
    Engine::Ref<CityListButton> _cityListButton;

    // The highlighted entry; empty when the focused city has none.
    Engine::Ref<CityListButton> _previousFocused;
    std::vector<Engine::Ref<CityListButton>> _buttons;
    // Kept so that a new slide can stop the one before it.
    Engine::RoutineHandle _doAnimateListRoutine;
    // Held only between PrepareShow and PrepareHide.
    std::vector<Engine::Subscription> _listening;
};

}  // namespace QARVO::Dunrail
