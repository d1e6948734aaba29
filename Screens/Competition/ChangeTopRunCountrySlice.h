#pragma once

#include "Screens/Settings/ChangeLanguageSlice.h"
#include "UI/Lists/IRecycleScrollingProvider.h"

namespace Engine {
class ClipPlayer;
}

namespace QARVO::Dunrail {

/// A country that one can run for. One chosen now counts from the next tournament on.
class TopRunCountryButtonWidget final : public SettingsButtonWidget {
public:
    void SetCountrySprite(const std::string& country);
    void SetPending(bool isPending);
    void SetLastSelection(bool isLastSelection);

private:
    friend void Describe(Engine::TypeBuilder<TopRunCountryButtonWidget>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _pendingImage;
    Engine::Ref<Engine::Image> _lastSelectionImage;  // the present one, while another is wanted
    Engine::Ref<ImageLoader> _countryIconLoader;
};

/// The countries of the tournament. Who taps the wanted one again takes his wish back.
class ChangeTopRunCountrySlice final : public Slice, public IRecycleScrollingProvider {
public:
    void PrepareShow() override;

    int GetNumberOfChildren(UIRecycleScrolling& list) override;
    Engine::Transform* GetElementParent(UIRecycleScrolling& list, int index) override;
    Engine::Ref<UIRecycleScrollingElement> GetElementTemplate(UIRecycleScrolling& list, int index) override;
    void BuildElement(UIRecycleScrollingElement& element, int index) override;

private:
    friend void Describe(Engine::TypeBuilder<ChangeTopRunCountrySlice>& type);
    void HandleOnSelectCountry(const std::string& country);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _currentCountryLabel;
    Engine::Ref<UIRecycleScrolling> _recycleScrolling;
    Engine::Ref<TopRunCountryButtonWidget> _button;  // a template
    Engine::Ref<Engine::Transform> _widgetRoot;
    Engine::Ref<Engine::ClipPlayer> _warningAnimation;  // says from when on a choice counts
    Engine::Ref<ImageLoader> _selectedCountryIcon;
};

}  // namespace QARVO::Dunrail
