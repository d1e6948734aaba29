/*
 * Shows how far a power has been upgraded, as a row of steps and a banner for a completed one.
 * SetProductItemVisuals has to come before SetUpgradeData, because it stores the id by which the
 * durations are looked up. SetUpgradeData then gives each step one of three looks.
 */
#include "Screens/Shop/PowerupUpgradeProductWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/Products.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Powers/UpgradeSystem.h"

namespace QARVO::Dunrail {

// One level

void PowerupUpgradeLevelWidget::Show(const Visuals& shown) {
    // Comparing every look with the chosen one switches the other two off in the same pass, so
    // nothing has to remember the previous look.
    for (const Visuals& each : {_ownedLevelVisuals, _nextLevelVisuals, _maxLevelVisuals})
        each->SetActive(each == shown);
}
std::string PowerupUpgradeLevelWidget::DurationText(int duration) const {
    return Meta::AppManagers::Localization().FormatString(_durationFormat, duration);
}
void PowerupUpgradeLevelWidget::ShowNextLevel(int duration) {
    Show(_nextLevelVisuals);
    if (const auto label = _nextLevelVisuals->Find<Engine::TextLabel>(Engine::Scope::WholeTree))
        label->SetText(DurationText(duration));
}
void PowerupUpgradeLevelWidget::ShowMaxLevelVisuals(int duration) {
    Show(_maxLevelVisuals);
    // The label may stand on the visuals themselves, so it isn't switched off.
    if (const auto label = _maxLevelVisuals->Find<Engine::TextLabel>(Engine::Scope::WholeTree))
        label->SetText(duration > 0 ? DurationText(duration) : "");
}

// The row

void PowerupUpgradeProductWidget::SetProductItemVisuals(const Product& product) {
    ProductWidget::SetProductItemVisuals(product);
    // A product without a main item leaves the id as it was.
    if (const Meta::Data::RewardItemData* const main = product.GetMainItem())
        _upgradeId = main->ID;
}
void PowerupUpgradeProductWidget::SetUpgradeData(int currentLevel, int maxLevel) {
    const auto powers = _upgradeSystem->GetPowerConfigSet(_upgradeId);
    // A missing config set or level gives 0 seconds instead of failing.
    const auto durationAt = [&](int level) {
        const auto power = powers ? powers->GetPowerAtLevel(level) : Engine::Ref<PowerConfig>();
        return power ? power->ShownSeconds() : 0;
    };
    const bool isComplete = currentLevel == maxLevel;
    // With five steps, a current level of 2 and a maximum of 5, steps 0 and 1 are owned, step 2 is
    // next and shows the duration at level 3, and steps 3 and 4 are hidden. At level 5 all five
    // take the maximum look.
    for (int level = 0; level < std::ssize(_levelWidgets); ++level) {
        PowerupUpgradeLevelWidget& step = *_levelWidgets[level];
        step.Object().SetActive(isComplete || level <= currentLevel);
        // Only the last step shows the duration reached; the others get -1, which empties their
        // label.
        if (isComplete)
            step.ShowMaxLevelVisuals(&step == _levelWidgets.back().Get() ? durationAt(currentLevel) : -1);
        else if (level < currentLevel)
            step.ShowOwnedLevel();
        else if (level == currentLevel)
            step.ShowNextLevel(durationAt(currentLevel + 1));
    }
    _upgradeCompletedBanner->SetActive(isComplete);
}

void Describe(Engine::TypeBuilder<PowerupUpgradeLevelWidget>& type) {
    using Self = PowerupUpgradeLevelWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_ownedLevelVisuals>()
        .Field<&Self::_nextLevelVisuals>()
        .Field<&Self::_maxLevelVisuals>()
        .Field<&Self::_durationFormat>();
}
void Describe(Engine::TypeBuilder<PowerupUpgradeProductWidget>& type) {
    using Self = PowerupUpgradeProductWidget;
    // The upgrade id isn't listed, since it comes from the product at run time.
    type.Base<ProductWidget>()
        .Field<&Self::_upgradeCompletedBanner>()
        .Field<&Self::_levelWidgets>()
        .Field<&Self::_upgradeSystem>();
}
static const Engine::Described<PowerupUpgradeLevelWidget> powerupUpgradeLevel;
static const Engine::Described<PowerupUpgradeProductWidget> powerupUpgradeProduct;

}  // namespace QARVO::Dunrail
